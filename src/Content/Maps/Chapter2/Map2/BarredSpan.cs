using static Content.ScreenWalk;
using static Game.Spirit;

namespace Content;

/// <summary>
/// Twist: the last wall bars the deck, and only the Mask's bullets break it. The player stands before it as bait and steps aside.
/// </summary>
static class BarredSpan
{
    const float WallZ = 27.5f, BasinZ = 35;
    const float ReturnSeconds = 6;

    /// <summary>How far the Mask sees the player, which is not as far as the area's start.</summary>
    const float SightMetres = 15;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Aqueduct(default, Width, length: BasinZ - 4, Height);
        kit.LampArches(nearZ: 7, farZ: WallZ);
        kit.Charger(new(3, 0, 9), SpiritType.Earth);

        // So far from the wall that most shots which miss a player before it hit it.
        var bastion = kit.Bastion(z: 14);
        var spawner = kit.ForChild(area.Mobs).Spawner(new Foe(MobSpecies.Mask, SpiritType.Earth, bastion, Yaw: 55));
        area.Area._MobSpawners = [spawner];
        // It comes back until the wall is down, so defeating it too early costs only time.
        var dismissal = kit.Graph(m =>
        {
            m.State("Needed", new Check(() => spawner.LivingMob != null) { YesEvent = "HERE", EveryFrame = true }).On("HERE", "Here");
            // It aims at the player alone, who has to lead its shots to the wall.
            m.State("Here", new Call(() => spawner.Mob!.OverwritePartnerDetectionDistance(0)),
                new Call(() => spawner.Mob!.OverwritePlayerDetectionDistance(SightMetres)),
                new MobDeathEvent { TargetObject = spawner.Object, SendEvent = "DEAD" }).On("DEAD", "Missed");
            m.State("Missed", new WaitTime { Seconds = ReturnSeconds }).Then("Return");
            m.State("Return", new Call(spawner.Open), MobTalks.SayBack()).Then("Needed");
            m.State("Dismissed", new CloseMobSpawner { MobSpawners = [spawner.Object] });
            m.On(Kit.Activate, "Dismissed");
        });

        var hint = kit.Hint(new(0, 1, WallZ - 9), size: new(20, 4, 18), "VO_P0001_HintBait", afterSeconds: 7,
            when: () => spawner.LivingMob != null, about: "ShieldWall");
        var wall = kit.ShieldWall(new(0, 0, WallZ), strength: 36, width: Width + 0.4f, height: 3.5f, opens: [dismissal, hint]).Object;
        wall.Named("Barrier").Add<GimmickActivator>();
        wall.Get<StateMachine>()!.On(Kit.Activate, "Broken");
        area.KeepOpen(wall);

        BuildBasin(area);
    }

    /// <summary>The aqueduct ends at a round platform before the jar that it once filled.</summary>
    static void BuildBasin(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Pier(new(0, -0.04f, BasinZ), radius: 7, Height);
        kit.Gate(new(0, 0, BasinZ + 4.6f), width: 4, height: 4.2f);
        kit.AddShell(new(0, -Height, BasinZ + 22), 0, m => JarTownPiece.AddJarHouse(m, kit.Palette, height: 32));
        foreach (var side in Kit.Sides)
        {
            kit.Spout(new(side * 9.4f, 4, BasinZ + 13), yaw: side * -46, width: 2.2f, drop: Height + 4);
            kit.Tree(new(side * 5.2f, 0, BasinZ + 2), height: 5);
            kit.Lantern(new(side * 3, 0, BasinZ - 1));
        }

        area.EndAtGoal(new(0, -0.03f, BasinZ + 1.4f));
    }
}
