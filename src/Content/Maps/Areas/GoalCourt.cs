namespace Content;

/// <summary>The end of a map: a tower that was seen from afar, and before it the gate of light, which opens when the fetters lie in their place.</summary>
static class GoalCourt
{
    /// <summary>Begins at the place and reaches 25 m along the z axis.</summary>
    public static void Build(Site site, Vector3 at, int floors = 5, float size = 8)
    {
        var kit = site.Kit;
        kit.Isle(at + new Vector3(0, -0.08f, 11.5f), 24, 27);
        kit.Floor(at + new Vector3(0, 0, 6.5f), 5, 14);
        var gate = at + new Vector3(0, 0, 8.9f);
        kit.Seal(at + new Vector3(0, 0, 5.1f), site.Way(kit.Shutter(gate, 3, 1.7f)));
        foreach (var side in Kit.Sides) kit.Wall(gate + new Vector3(side * 5.7f, 0, 0), 8, 2);
        kit.Pagoda(at + new Vector3(0, 0, 17.5f), size, floors);
        site.LeadsTo(at + new Vector3(0, 0, 10.5f));
    }
}
