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

        var fire = BuildRun(kit, SpiritType.Fire, head: new(-7.4f, 9, 27), cup: new(-5.6f, 0, 14), locks[0]);
        var earth = BuildRun(kit, SpiritType.Earth, head: new(7.4f, 9, 27), cup: new(5.6f, 0, 14), locks[1]);
        var wind = BuildRun(kit, SpiritType.Wind, head: new(-12.4f, 8, 28), cup: new(-7.6f, 0, 15.6f), locks[2]);
        BuildNeedle(kit, new(-17, 2.5f, 21), SpiritType.Fire, timetable: "Calm", fire);
        BuildNeedle(kit, new(17, 2.5f, 21), SpiritType.Earth, timetable: "Brisk", earth);
        var shutter = BuildNeedle(kit, new(-20, 1, 13), SpiritType.Wind, timetable: null, wind);
        var line = kit.GlowLine(shutter, new(-8.8f, 0, 8.8f), new(-13.4f, 0, 10.5f), new(-16.2f, 1, 11.6f), new(-18.6f, 1, 12.5f));
        kit.Plate(new(-8, -0.05f, 8.4f), mass: 0, line);

        bool AreTimedOnesRung() => !fire.IsIn("Ready") && !earth.IsIn("Ready");
        area.Hint("VO_P0001_HintShutters", afterSeconds: 25, when: () => !AreTimedOnesRung(), about: "TimedShutter");
        area.Hint("VO_P0001_HintWindGong", afterSeconds: 20,
            when: () => AreTimedOnesRung() && wind.IsIn("Ready") && shutter.IsIn("Off"), about: "Plate");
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
        kit.Pottery(new(11, -0.08f, 5.6f), width: 6, depth: 3.6f, yaw: 85);
        kit.BlossomTree(new(12.2f, -0.08f, 10.6f), height: 4.6f, Maple);
        kit.BlossomTree(new(-10, -0.08f, 1.6f), height: 6.4f, Maple);
        kit.Pots(new(6, -0.08f, 0.6f), yaw: 120);
        kit.Meadow(height: -0.08f, (-6, 1), (8.6f, 10.6f), (-11.4f, 6));
    }

    /// <summary>A short chute for a ball of the element's colour. Returns its hopper.</summary>
    static SceneObject BuildRun(Kit kit, SpiritType element, Vector3 head, Vector3 cup, SceneObject doorLock)
    {
        var foot = cup + Vector3.UnitY * CupHeight;
        var chute = new Chute(kit, [head, Vector3.Lerp(head, foot, 0.5f) - Vector3.UnitY, foot]);
        return kit.Hopper(chute, doorLock, SpiritElement.Of(element).Color);
    }

    /// <summary>An isle with a gong that faces the landing. Returns its shutter. A timed one stops once the gong is rung.</summary>
    static SceneObject BuildNeedle(Kit kit, Vector3 at, SpiritType element, string? timetable, SceneObject hopper)
    {
        const float Width = 2.4f, Height = 2.6f;
        var needle = kit.Within($"{element}Needle", at, Maths.LookRotation((at - Center).Flat()).Yaw());
        var front = new Vector3(0, 0, -1.2f);
        // Centred under the shutter, which sinks into the rock.
        needle.Isle(front - Vector3.UnitY * 0.08f, width: 7.6f, depth: 5.6f);
        var shutter = timetable == null ? needle.Shutter(front, Width, Height) : needle.TimedShutter(front, Width, Height, timetable);
        needle.Gong(default, yaw: 0, element, hopper, shutter).Named($"{element}Gong");
        return shutter;
    }
}
