using static Game.Spirit;

namespace Content;

/// <summary>
/// A ring of lawn around a shrine with three gongs. The chargers give only Fire, which no gong takes, so the puzzle is from where to
/// shoot through the hoops.
/// </summary>
static class HoopGarden
{
    const float Inner = 9, Outer = 16, HoopHeight = 1.7f, HoopRadius = 0.9f;

    /// <summary>The directions in which the gongs face, from the centre. The player starts at 180.</summary>
    const float FirstYaw = 192, SecondYaw = 300, ThirdYaw = 72;

    static readonly Vector3 Center = new(0, 0, 13.4f);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGround(kit);
        kit.Charger(At(160, 10), SpiritType.Fire);
        kit.Charger(At(SecondYaw + 20, 10), SpiritType.Fire, "SecondCharger");
        kit.Charger(At(ThirdYaw + 22, 10), SpiritType.Fire, "ThirdCharger");
        kit.Talk(At(180, 13), size: new(24, 4, 10), "VO_P0001_HoopGarden", when: ScreenText.Always);

        var isle = area.Ferry(from: new(-22, 6, 42), to: new(0, 0, 34), width: 7, depth: 5.8f,
            near: new(0, 0.02f, 28.8f), far: new(0, 0.02f, 39.2f));
        var locks = kit.Locks(new(0, 0, 28.6f), width: 3, isle, count: 4);
        area.Fight(locks[3],
            new Foe(MobSpecies.Kite, SpiritType.Fire, At(0, 12.5f)) { Patrol = [At(-14, 12.5f), At(14, 12.5f)] },
            new Foe(MobSpecies.Kite, SpiritType.Fire, At(24, 12.5f)));
        area.EndAt(new(0, 0, 39.6f));

        // Introduction: one hoop, almost in line from the start.
        kit.ChangingHoop(At(FirstYaw, 9.6f, HoopHeight), FirstYaw + 180, SpiritType.Fire, SpiritType.Wind, HoopRadius);
        var first = AddGong(area, "WindGong", FirstYaw, SpiritType.Wind, locks[0], () => "VO_P0001_HintHoops");

        // Development: no hoop makes Earth of Fire, but two in a row do.
        kit.ChangingHoop(At(SecondYaw, 10, HoopHeight), SecondYaw + 180, SpiritType.Fire, SpiritType.Wind, HoopRadius);
        kit.Isle(At(SecondYaw, 6.6f), width: 1.6f, depth: 1.6f);
        kit.ChangingHoop(At(SecondYaw, 6.6f, HoopHeight), SecondYaw + 180, SpiritType.Wind, SpiritType.Earth, HoopRadius);
        var second = AddGong(area, "EarthGong", SecondYaw, SpiritType.Earth, locks[2], () => "VO_P0001_HintTwoHoops");

        // Twist: this gong's stand is empty. Its hoop lies on a rock outside the ring and has to be fetched.
        kit.AddStaticMesh(kit.Put("EmptyStand", At(ThirdYaw, 10.4f)), m =>
            SpiritShapes.AddRing(m.Paper(kit.Palette.Glaze).Prism(12, 0.9f, 0.02f).Lacquer(Palette.Gold, 0.3f), 0.9f, 0.08f, 0.12f));
        var rock = At(36, 21, 0.6f);
        kit.Isle(rock, width: 4, depth: 4);
        var hoop = area.WithRespawn(kit.LooseHoop(rock, HoopHeight, SpiritType.Fire, SpiritType.Wind, HoopRadius)).Transform;
        var third = AddGong(area, "ThirdGong", ThirdYaw, SpiritType.Wind, locks[1],
            () => IsFetched() ? "VO_P0001_HintHoops" : "VO_P0001_HintLooseHoop");

        bool IsFetched() => Vector3.Distance(hoop.LocalPosition, rock) > 3;
        area.Hint("VO_P0001_HintHoops", afterSeconds: 20,
            when: () => !first() || second() && !third() && IsFetched(), about: "ChangingHoop");
        area.Hint("VO_P0001_HintTwoHoops", afterSeconds: 45, when: () => first() && !second(), about: "EarthGong");
        area.Hint("VO_P0001_HintLooseHoop", afterSeconds: 45,
            when: () => first() && second() && !third() && !IsFetched(), about: "LooseHoop");
    }

    static Vector3 At(float yaw, float distance, float height = 0) => Center + Maths.Polar(yaw, distance, height);

    /// <summary>A gong in one of the shrine's alcoves, and a line from there to its lock. Returns whether it has been struck.</summary>
    static Func<bool> AddGong(AreaBuilder area, string name, float yaw, SpiritType element, SceneObject opens,
        Func<string> whenRefused)
    {
        var kit = area.Kit;
        var lamp = kit.Root.Transform.PointToLocal(opens.Transform.Position) + Vector3.UnitY * 2.4f;
        var line = kit.LanternLine(opens, At(yaw, 3, 3.2f), lamp);
        var alcove = kit.Alcove(At(yaw, 2.2f), yaw + 180, width: 3.1f, depth: 1.6f, height: 2.9f);
        area.KeepSolved(alcove.Gong(default, yaw: 0, element, line).Named(name).WhenRefused(whenRefused));
        kit.Put($"{name}View", At(yaw, 13.4f), yaw + 180);
        return () => !line.IsIn("Off");
    }

    static void BuildGround(Kit kit)
    {
        kit.RingLawn(Center, Inner, Outer);
        kit.Isle(Center, width: 7.4f, depth: 7.4f);
        kit.AddStaticMesh(kit.Put("ShrineRoof", Center + Vector3.UnitY * 3.2f), m => m.Paper(Palette.Ink)
            .Lathe(12, new(3.5f, 0), new(4.2f, 0.25f), new(2.4f, 0.5f), new(0.3f, 1.3f)));
        kit.Armillary(Center + Vector3.UnitY * 8.6f, radius: 4);
        foreach (var yaw in (ReadOnlySpan<float>)[135, 228, 268, 338, 30, 106])
        {
            kit.GreatHoop(At(yaw, (Inner + Outer) / 2, 2.2f), radius: 4.5f, yaw + 90);
            kit.Tree(At(yaw + 11, Outer - 0.8f), height: 4.4f + yaw % 7 * 0.2f);
            kit.Grass(At(yaw - 5, Outer - 1.4f), radius: 1.1f, tufts: 9);
        }
        kit.Petals(Center, width: 26);
    }
}
