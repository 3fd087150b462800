namespace Content;

public static class AnchorRingPiece
{
    const float Radius = 10;

    /// <summary>The upright iron ring, 20 m wide, in which the chains of all isles end. The position is its foot.</summary>
    public static SceneObject AnchorRing(this Kit kit, Vector3 at) => kit.Put("AnchorRing", at, 0, o =>
    {
        var center = Vector3.UnitY * Radius;
        // As far up as somebody could walk into it.
        for (var degrees = 142.5f; degrees < 225; degrees += 15)
            o.Child("Foot", foot =>
            {
                foot.Transform.LocalPosition = center + Outwards(degrees) * Radius;
                foot.Transform.LocalRotation = Maths.Euler(0, 0, degrees);
                Kit.AddSolidBox(foot, Vector3.Zero, new Vector3(2.8f, 2, 2));
            });
        kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(Palette.Ink * 1.6f)
                .Tube([.. Enumerable.Range(0, 24).Select(i => center + Outwards(i * 15) * Radius)], 1.1f, 6, closed: true);
            for (var degrees = 15; degrees < 360; degrees += 30)
                m.Lacquer(Palette.Gold, glow: 0.25f).At(0, 0, 0)
                    .Tube([center + Outwards(degrees - 1.5f) * Radius, center + Outwards(degrees + 1.5f) * Radius], 1.3f, 6);
        });
        var chains = kit.Shadowless();
        for (var degrees = -90; degrees <= 90; degrees += 30)
        {
            var start = at + center + Outwards(degrees) * (Radius + 0.6f);
            chains.Chain(start, start + Outwards(degrees) * 90 + Vector3.UnitZ * (degrees % 60 == 0 ? -45 : 25), sag: 9, size: 3.4f);
        }
    });

    /// <summary>An iron hoop, half sunk in the ground, that spans the route and moors a chain on either side.</summary>
    public static SceneObject Mooring(this Kit kit, Vector3 at, float radius) => kit.Put("Mooring", at, 0, o =>
    {
        var center = Vector3.UnitY * radius * 0.5f;
        Vector3[] Arc(params IEnumerable<int> degrees) => [.. degrees.Select(d => center + Outwards(d) * radius)];
        kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(Palette.Ink * 1.6f).Tube(Arc(Enumerable.Range(-9, 19).Select(i => i * 15)), 0.5f, 6);
            foreach (var degrees in (int[])[-97, -52, 52, 97])
                m.Lacquer(Palette.Gold, glow: 0.25f).Tube(Arc(degrees - 2, degrees + 2), 0.62f, 6);
        });
        foreach (var side in Kit.Sides)
        {
            Kit.AddSolidBox(o, new Vector3(side * radius * 0.94f, 1.5f, 0), new Vector3(1.4f, 3, 1));
            var start = at + center + Outwards(side * 52) * radius;
            kit.Shadowless().Chain(start, start + Outwards(side * 62) * 70, sag: 6, size: 2.4f);
        }
    });

    static Vector3 Outwards(float degrees) => Maths.Euler(0, 0, degrees).Rotate(Vector3.UnitY);
}
