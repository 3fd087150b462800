namespace Content;

// What lies around a level, out of reach.
public sealed partial class Kit
{
    /// <summary>Isles all round, near and far, some with a tower or a tree, and great chains that hold them together.</summary>
    public SceneObject Vista(Vector3 middle, float nearest = 45, int isles = 11) => Put("Vista", middle, 0, o =>
    {
        o.Add<StillLife>(s => (s.Stretch, s.CastsShadow) = (160, false));
        var around = new Kit(o, look, seed) { IsMirrored = IsMirrored };
        var chance = new MeshBuilder(seed + 77);
        var before = Vector3.Zero;
        for (var i = 0; i < isles; i++)
        {
            var away = nearest * chance.Roll(1, 2.4f);
            var at = Maths.Euler(0, (i + chance.Roll(-0.3f, 0.3f)) * 360 / isles, 0).Forward() * away + new Vector3(0, chance.Roll(-16, 9), 0);
            var size = chance.Roll(0.16f, 0.3f) * away;
            around.Show(around.Put("Isle", at), m =>
            {
                _ = new IsleShape(m, look, size, size * m.Roll(0.8f, 1.2f)).Build();
                if (i % 3 == 0) AddPagoda(m, size * 0.34f, 2 + i % 4);
            });
            if (i % 3 == 1) around.Show(around.Put("Tree", at), m => AddTree(m, size * 0.6f));
            if (i % 2 == 1) around.Chain(before, at - new Vector3(0, 0.6f, 0), away * 0.12f, 2.4f);
            before = at - new Vector3(0, 0.6f, 0);
        }
    });
}
