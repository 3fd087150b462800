namespace Content;

public static class VistaPiece
{
    /// <summary>The backdrop of a map: unreachable islands all around, some with a pagoda or a tree, linked by huge chains.</summary>
    public static SceneObject Vista(this Kit kit, Vector3 center, float nearest = 45, int isles = 11, float yaw = 0) =>
        kit.Put("Vista", center, yaw, o => AddIsles(kit, o, nearest, isles));

    static void AddIsles(Kit kit, SceneObject o, float nearest, int isles)
    {
        o.Add(new StaticBatch { IsBackdrop = true });
        var backdrop = new Kit(o, kit.Palette, kit.Seed) { IsMirrored = kit.IsMirrored };
        var random = new MeshBuilder(kit.Seed + 77);
        var previous = Vector3.Zero;
        for (var i = 0; i < isles; i++)
        {
            var distance = nearest * random.RandomRange(1, 2.4f);
            var direction = Maths.Euler(0, (i + random.RandomRange(-0.3f, 0.3f)) * 360 / isles, 0).Forward();
            var at = direction * distance + new Vector3(0, random.RandomRange(-16, 9), 0);
            var size = random.RandomRange(0.16f, 0.3f) * distance;
            backdrop.AddStaticMesh(backdrop.Put("Isle", at), m =>
            {
                _ = new IsleShape(m, kit.Palette, size, size * m.RandomRange(0.8f, 1.2f)).Build();
                if (i % 3 == 0) kit.Palette.Style.AddLandmark(m, kit.Palette, size * 0.34f, variant: i % 4);
            });
            if (i % 3 == 1) backdrop.AddStaticMesh(backdrop.Put("Tree", at), m => kit.Palette.Style.AddTree(m, kit.Palette, size * 0.6f));
            if (i % 2 == 1) backdrop.Chain(previous, at - new Vector3(0, 0.6f, 0), sag: distance * 0.12f, size: 3.6f);
            previous = at - new Vector3(0, 0.6f, 0);
        }
    }
}
