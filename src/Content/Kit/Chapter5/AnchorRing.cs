namespace Content;

public static class AnchorRingPiece
{
    const float Radius = 10;

    /// <summary>The upright iron ring, 20 m wide, in which the chains of all isles end. The position is its foot.</summary>
    public static SceneObject AnchorRing(this Kit kit, Vector3 at) => kit.Put("AnchorRing", at, 0, o =>
    {
        static Vector3 Outwards(float degrees) => Maths.Euler(0, 0, degrees).Rotate(Vector3.UnitY);
        var center = Vector3.UnitY * Radius;
        kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(Palette.Ink * 1.6f)
                .Tube([.. Enumerable.Range(0, 24).Select(i => center + Outwards(i * 15) * Radius)], 1.1f, 6, closed: true);
            for (var degrees = 15; degrees < 360; degrees += 30)
                m.Lacquer(Palette.Gold, glow: 0.25f).At(0, 0, 0)
                    .Tube([center + Outwards(degrees - 1.5f) * Radius, center + Outwards(degrees + 1.5f) * Radius], 1.3f, 6);
        });
        var chains = kit.ForChild(o);
        for (var degrees = -90; degrees <= 90; degrees += 30)
        {
            var start = center + Outwards(degrees) * (Radius + 0.6f);
            chains.Chain(start, start + Outwards(degrees) * 90 + Vector3.UnitZ * (degrees % 60 == 0 ? -45 : 25), sag: 9, size: 3.4f);
        }
    });
}
