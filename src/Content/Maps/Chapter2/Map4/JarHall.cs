using static Content.Chapter2Map4;
using static Game.Spirit;

namespace Content;

/// <summary>A lever turns the pad from one cracked jar to the other. Pipers hide in both, and hold the door shut.</summary>
static class JarHall
{
    static readonly Vector3 Pad = new(0, 0, 9), LeftJar = new(-6, 0, 21), RightJar = new(6, 0, 21);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Vault(new(0, 0, -2), HallWidth, length: 30);
        kit.VaultEnd(new(0, 0, 28), HallWidth, opening: 3.4f);
        kit.JarRow(-HallWidth / 2, (0.6f, 4), (5.5f, 6.4f), (10.5f, 5), (15.5f, 3), (25.6f, 4.6f));
        kit.JarRow(HallWidth / 2, (0.6f, 5.4f), (5.5f, 3.4f), (10.5f, 6.6f), (15.5f, 4));
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 3.6f, 0, 26.4f));

        var door = area.KeepOpen(kit.Door(new(0, 0, 28), width: 3, height: 3.4f));
        var locks = kit.Locks(new(0, 0, 28.4f), width: 3, door);
        kit.Charger(new(-4.6f, 0, 6), SpiritType.Fire);
        kit.Charger(new(4.6f, 0, 6), SpiritType.Earth, "EarthCharger");
        var left = BuildJar(area, "Left", LeftJar, locks[0],
            new Foe(MobSpecies.Piper, SpiritType.Fire, LeftJar - Vector3.UnitX),
            new Foe(MobSpecies.Clapper, SpiritType.Earth, LeftJar + Vector3.UnitX));
        var right = BuildJar(area, "Right", RightJar, locks[1],
            new Foe(MobSpecies.Piper, SpiritType.Earth, RightJar - Vector3.UnitX),
            new Foe(MobSpecies.Piper, SpiritType.Fire, RightJar + Vector3.UnitX),
            new Foe(MobSpecies.Clapper, SpiritType.Fire, RightJar - Vector3.UnitZ));

        area.Ball(new(-3.2f, 0, 7.8f), "FirstBall");
        area.Ball(new(3.2f, 0, 7.8f), "SecondBall");
        var pad = area.BallPad(Pad);
        kit.Rosette(Pad, radius: 2.6f);

        // Turned so that it leans the way the pad points.
        kit.Lever(new(-1.7f, 0, 8.2f), yaw: 180, kit.Graph(m =>
        {
            m.State("Left", new Call(() => pad.Target = left)).On(Kit.Activate, "Right");
            m.State("Right", new Call(() => pad.Target = right)).On(Kit.Deactivate, "Left");
        }));

        static bool IsWhole(Transform? aim) => aim?.Parent!.Object.IsIn("Off") == true;
        area.Hint("VO_P0001_HintPad", afterSeconds: 40, when: () => IsWhole(pad.Target), about: "LaunchPad");
        area.Hint("VO_P0001_HintTurnPad", afterSeconds: 30,
            when: () => !IsWhole(pad.Target) && (IsWhole(left) || IsWhole(right)), about: "Lever");

        // On a jar beyond the Earth charger.
        kit.SecretTarget(new(6.35f, 1.6f, 11), id: 2, yaw: 90);
        area.Marker("SecretView", new(2.4f, 0, 10.8f));
        area.EndAt(new(0, 0, 30));
    }

    /// <summary>A cracked jar that releases a fight. Returns the point for the pad to aim at.</summary>
    static Transform BuildJar(AreaBuilder area, string name, Vector3 at, SceneObject doorLock, params Foe[] foes)
    {
        var kit = area.Kit;

        // The area's mobs stay away in a game that resumes after it, although the jar is then broken.
        var mobs = kit.ForChild(area.Mobs).Within($"{name}Mobs", default);
        mobs.Fight([area.KeepSolved(doorLock)], foes);
        var jar = area.KeepSolved(kit.CrackedJar(at, height: 5.4f, kit.Reveal(mobs.Root)).Named($"{name}Jar"));
        kit.Seam(Pad + (at - Pad).Normalized() * 2.7f, at);
        return kit.ForChild(jar).Put("Aim", Vector3.UnitY * 1.6f).Transform;
    }
}
