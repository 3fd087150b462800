namespace Content;

public static class ChainPiece
{
    /// <summary>Large chains lead away from the player. Beyond this distance their links are simpler.</summary>
    const float NearMetres = 20;

    /// <summary>A chain between two points that sags by the given metres at its middle.</summary>
    public static SceneObject Chain(this Kit kit, Vector3 from, Vector3 to, float sag = 0.5f, float size = 0.22f) =>
        kit.Put("Chain", from, 0, o => kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(Palette.Ink * 1.4f);
            var offset = to - from;
            if (kit.IsMirrored) offset.X = -offset.X;
            Vector3 At(float t) => Rope.PointAt(default, offset, sag, t);
            var links = Math.Max((int)(offset.Length() / (size * 0.72f)), 2);
            for (var i = 0; i < links; i++)
            {
                var a = At((float)i / links);
                var b = At((i + 1f) / links);
                var euler = (Maths.LookRotation(b - a) * Maths.Euler(0, 0, i % 2 * 90)).ToEuler();
                m.At((a.X + b.X) / 2, (a.Y + b.Y) / 2, (a.Z + b.Z) / 2, euler)
                    .Link(size, size * 0.6f, size * 0.16f, corners: 8, sides: a.Length() < NearMetres ? 4 : 3);
            }
        }));
}
