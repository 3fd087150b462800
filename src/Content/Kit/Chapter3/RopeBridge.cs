using static Content.Kit;

namespace Content;

public static class RopeBridgePiece
{
    const float Width = 2.6f;
    const float PylonHeight = 4.2f;
    const float HangerSpacing = 1.2f;

    /// <summary>A bridge that hangs from two ropes between tall pylons.</summary>
    public static SceneObject RopeBridge(this Kit kit, Vector3 from, Vector3 to)
    {
        var bridge = kit.Bridge(from, to, Width, arch: 0);
        var end = new Vector3(0, to.Y - from.Y, (to - from).Flat().Length());
        var hangers = Math.Max((int)(end.Z / HangerSpacing), 4);
        kit.AddStaticMesh(bridge, m =>
        {
            foreach (var side in Sides)
            {
                Vector3 Deck(int i) => end * i / hangers + Vector3.UnitX * (side * (Width / 2 + 0.12f));
                Vector3 Rope(int i) => Deck(i) + Vector3.UnitY * Maths.Lerp(1.3f, PylonHeight, MathF.Pow(2f * i / hangers - 1, 2));

                m.Lacquer(kit.Palette.Accent).At(0, 0, 0).Tube([Deck(0), Rope(0)], 0.08f, 5).Tube([Deck(hangers), Rope(hangers)], 0.08f, 5);
                m.Paper(Palette.Paper).Tube([.. Enumerable.Range(0, hangers + 1).Select(Rope)], 0.035f, 4);
                for (var i = 1; i < hangers; i++) m.Tube([Deck(i), Rope(i)], 0.015f, 3);
            }
        });
        return bridge;
    }

    /// <summary>
    /// Ends an area with a gate on the rim of its ground and a rope bridge to the next area. Returns the grille that bars the bridge.
    /// </summary>
    public static SceneObject EndAtRopeBridge(this AreaBuilder area, Vector3 gate, float yaw, float length = 9, float rise = 0)
    {
        const float LandingMetres = 4.4f;
        // The planks lie just above the ground at both ends, to avoid z-fighting.
        var exit = area.Kit.Within("Exit", gate + Vector3.UnitY * 0.02f, yaw);
        var far = new Vector3(0, rise, LandingMetres + length);
        exit.Gate(default, width: 3.4f, height: 3.4f);
        exit.Bridge(default, Vector3.UnitZ * LandingMetres, Width, arch: 0);
        exit.RopeBridge(Vector3.UnitZ * LandingMetres, far);
        // A level landing, or a rising deck would run into the side of the next isle.
        exit.Bridge(far, far + Vector3.UnitZ * 3, Width, arch: 0);
        area.EndAt(gate + Maths.Euler(0, yaw, 0).Rotate(far + Vector3.UnitZ * 5), yaw);
        var grille = exit.Grille(Vector3.UnitZ * 3, width: 3);
        exit.AddStaticMesh(grille, m => AddSheath(m, exit.Palette));
        return area.KeepOpen(grille);
    }

    /// <summary>The case under the deck into which the grille sinks.</summary>
    static void AddSheath(MeshBuilder m, Palette palette)
    {
        m.Lacquer(palette.Glaze).At(0, -1.17f, 0).Box(new Vector3(3.3f, 2.3f, 0.4f), 0.04f).Lacquer(Palette.Gold);
        foreach (var y in (ReadOnlySpan<float>)[-0.4f, -2.1f]) m.At(0, y, 0).Box(new Vector3(3.36f, 0.1f, 0.46f));
    }
}
