using static Content.Chapter1Map2;
using static Content.HopperPiece;
using static Game.Spirit;

namespace Content;

/// <summary>
/// One gong for each element, on needles around the landing; each sends a ball of its colour to the gate. Two stand behind timed shutters,
/// the third behind one that a plate holds open.
/// </summary>
static class ShutterGallery
{
    const float StairZ = 15, Rise = 7.2f;

    static readonly Vector3 Center = new(0, 0, 5.6f);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildLanding(kit);
        var gate = area.KeepOpen(kit.GreatStair(new(0, 0, StairZ), Rise));
        var locks = kit.Locks(new(0, 0, StairZ), width: 5.2f, gate, count: 3);

        var fire = Needle(kit, new(-17, 2.5f, 21), SpiritType.Fire, locks[0], head: new(-7.4f, 9, 27), cup: new(-5.6f, 0, 14));
        fire.ShutterRow(new(0, 0, -1.2f), width: 2.4f, height: 2.6f, yaw: 0, "Calm");
        var earth = Needle(kit, new(17, 2.5f, 21), SpiritType.Earth, locks[1], head: new(7.4f, 9, 27), cup: new(5.6f, 0, 14));
        earth.ShutterRow(new(0, 0, -1.2f), width: 2.4f, height: 2.6f, yaw: 0, "Brisk");
        var wind = Needle(kit, new(-20, 1, 13), SpiritType.Wind, locks[2], head: new(-12.4f, 8, 28), cup: new(-7.6f, 0, 15.6f));
        var shutter = wind.Shutter(new(0, 0, -1.2f), width: 3, height: 2.6f);
        kit.Plate(new(-8, -0.05f, 8.4f), mass: 0, kit.GlowLine(shutter, new(-8.8f, 0, 8.8f), new(-13.4f, 0, 10.5f), new(-17.8f, 1, 12.2f)));

        bool AreTimedOnesRung() => !locks[0].IsIn("Dark") && !locks[1].IsIn("Dark");
        area.Hint("VO_P0001_HintShutters", afterSeconds: 40, when: () => !AreTimedOnesRung());
        area.Hint("VO_P0001_HintWindGong", afterSeconds: 20, when: () => AreTimedOnesRung() && locks[2].IsIn("Dark"));
        area.EndAt(new(0, Rise, StairZ + Rise * GreatStairPiece.Run + 2.4f));
    }

    static void BuildLanding(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 8), width: 28, depth: 20);
        kit.Terrace(Center, radius: 4.4f);
        kit.Floor(new(0, -0.02f, 12.4f), width: 5, depth: 6.4f);
        kit.Charger(new(-2.9f, 0, 11.6f), SpiritType.Fire, "FireCharger");
        kit.Charger(new(6.4f, 0, 8.6f), SpiritType.Earth, "EarthCharger");
        kit.Charger(new(-6.6f, 0, 4.6f), SpiritType.Wind, "WindCharger");
        kit.Workshop(new(11, -0.08f, 5.6f), width: 6, depth: 3.6f, yaw: 85);
        kit.BlossomTree(new(12.2f, -0.08f, 10.6f), height: 4.6f, Maple);
        kit.BlossomTree(new(-10, -0.08f, 1.6f), height: 6.4f, Maple);
        kit.Pots(new(6, -0.08f, 0.6f), yaw: 120);
        kit.Meadow(height: -0.08f, (-6, 1), (8.6f, 10.6f), (-11.4f, 6));
    }

    /// <summary>An isle with a gong that faces the landing, and the chute of its ball. Returns a kit for the gong's shutter.</summary>
    static Kit Needle(Kit kit, Vector3 at, SpiritType element, SceneObject doorLock, Vector3 head, Vector3 cup)
    {
        var foot = cup + Vector3.UnitY * CupHeight;
        var chute = new Chute(kit, [head, Vector3.Lerp(head, foot, 0.5f) - Vector3.UnitY, foot]);
        var needle = kit.Within($"{element}Needle", at, Maths.LookRotation((at - Center).Flat()).Yaw());
        needle.Isle(new(0, -0.08f, 0), width: 6.4f, depth: 5);
        needle.Gong(default, yaw: 0, element, kit.Hopper(chute, doorLock, SpiritElement.Of(element).Color)).Named($"{element}Gong");
        return needle;
    }
}
