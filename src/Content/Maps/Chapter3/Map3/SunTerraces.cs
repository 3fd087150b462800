using static Game.Spirit;

namespace Content;

/// <summary>
/// The three areas of <see cref="Chapter3Map3"/>. Each is a bare fan: the player starts at its rivet, the Mortars stand on its rim.
/// </summary>
static class SunTerraces
{
    const float Radius = 29, HalfAngle = 32, NicheYaw = 15, NicheDistance = 25;

    /// <summary>Deep enough for a large bullet to rise over the shutter.</summary>
    const float NicheDepth = 5.2f;

    static readonly Vector3 Rivet = new(0, 0, -5), Middle = new(0, 0, 10), Seal = new(0, 0, 9);

    /// <summary>One Mortar and one charger, which refills too slowly to burst a bullet: it takes hits on the Mortar itself.</summary>
    public static void BuildLowest(AreaBuilder area)
    {
        var kit = BuildFan(area, backdropYaws: 0);
        kit.Charger(new(-2.6f, 0, 8), SpiritType.Fire);
        var gate = area.EndAtRopeBridge(At(24, Radius - 0.8f), yaw: 42, length: 12, rise: 4);
        var fight = area.Fight(gate, new Foe(MobSpecies.Mortar, SpiritType.Fire, At(0, 25)));
        // It comes only when the player is within its range, so that it can't be shot in its sleep.
        fight.Object.SetActive(false);
        kit.ForChild(area.Mobs).Put("Approach", new(0, 0, 14), 0, o => o.Add<StateMachine>(m =>
        {
            m.State("Wait", new WaitForPlayerInBox { Size = new Vector3(32, 4, 22), Seconds = 0.1f }).Then("Appear");
            m.State("Appear", new ActivateObject { Object = fight.Object },
                new SayInBackground { TalkId = "VO_P0001_FallingSuns", When = () => fight.IsOn });
        }));
        area.Hint("VO_P0001_HintMortar", afterSeconds: 30, when: () => fight.IsOn, about: "MortarSpawner");
        // Under the rim. It is tilted to show its face both to a player on the rim above it and at the far end of the bridge.
        var target = kit.SecretTarget(At(4, Radius + 0.5f) - Vector3.UnitY * 0.5f, id: 1);
        target.Transform.LocalRotation = Maths.Euler(45, -110, 0);
        kit.ExtendArm(target, At(4, Radius - 0.6f) - Vector3.UnitY * 0.2f);
        kit.Waymarks(target, At(6, Radius - 0.4f));
        area.Marker("SecretView", At(24, Radius - 0.8f) + Maths.Polar(42, 9, 1.5f));
    }

    /// <summary>Twin chargers: a strong spirit bursts the bullet. A Kite leaves little time for it.</summary>
    public static void BuildMiddle(AreaBuilder area)
    {
        var kit = BuildFan(area, 3, 25);
        kit.Charger(new(-4, 0, 6), SpiritType.Earth, "EarthCharger");
        kit.Charger(new(-2.2f, 0, 7.4f), SpiritType.Earth, "TwinCharger");
        kit.Charger(new(4, 0, 6.6f), SpiritType.Wind, "WindCharger");
        var fight = area.Fight(area.EndAtRopeBridge(At(-24, Radius - 0.8f), yaw: -62, length: 12, rise: 4),
            new Foe(MobSpecies.Mortar, SpiritType.Earth, At(0, 26)),
            new Foe(MobSpecies.Kite, SpiritType.Wind, At(17, 23)) { Patrol = [At(24, 23), At(12, 24)] });
        kit.Talk(new(0, 1, 2), size: new(12, 4, 6), "VO_P0001_BurstSuns", when: () => fight.Spawners[0].LivingMob != null,
            about: "TwinCharger");
    }

    /// <summary>
    /// Two Mortars, one after the other, lob their bullets over shutters, which are down only while she lies on the seal in the open.
    /// </summary>
    public static void BuildTop(AreaBuilder area)
    {
        var kit = BuildFan(area, -22, 0, 22);
        kit.Charger(new(-3.4f, 0, 5), SpiritType.Fire, "FireCharger");
        kit.Charger(new(-5.2f, 0, 6.6f), SpiritType.Fire, "TwinCharger");
        kit.Charger(new(4.4f, 0, 6), SpiritType.Wind, "WindCharger");
        var seal = kit.Seal(Seal);
        var fight = area.Fight(area.EndAtGoal(At(0, 24), isLocked: true),
            new Foe(MobSpecies.Mortar, SpiritType.Wind, At(NicheYaw, NicheDistance)));
        var firstFight = area.Fight(kit.Reveal(fight.Object.Named("LastFight")),
            new Foe(MobSpecies.Mortar, SpiritType.Fire, At(-NicheYaw, NicheDistance)));
        firstFight.Object.Named("FirstFight");
        bool IsOpen() => seal.IsIn("Laid") || fight.IsWon || area.Area.IsCleared;
        foreach (var side in Kit.Sides) AddNiche(kit, side, IsOpen);
        kit.Talk(new(0, 1, 2), size: new(12, 4, 6), "VO_P0001_HintSunSeal", when: () => !IsOpen(), about: "Seal");
        area.Hint("VO_P0001_HintSunSeal", afterSeconds: 30, when: () => !IsOpen(), about: "Seal");
        kit.Gate(At(0, 27.4f), width: 3.6f, height: 4.4f);
        // On the gate's post.
        kit.SecretTarget(new(1.9f, 1.7f, 22.1f), id: 2);
        area.Marker("SecretView", new(0, 0, 14));
    }

    /// <summary>A Mortar's niche, and the line from the seal to its shutter. The shutter never shuts anybody in.</summary>
    static void AddNiche(Kit kit, int side, Func<bool> isOpen)
    {
        var yaw = side * NicheYaw;
        var center = NicheDistance + 2 - NicheDepth / 2;
        var niche = kit.Alcove(At(yaw, center), yaw, width: 4, NicheDepth, height: 2.5f);
        var line = kit.GlowLine(niche.Shutter(Vector3.UnitZ * -NicheDepth / 2, width: 3.7f, height: 2.5f),
            Seal + Maths.Polar(side * 40, 1.2f), At(yaw, 19), At(yaw, center - NicheDepth / 2 - 0.3f));
        bool IsClear(Transform body) => Vector3.Distance(body.Position, niche.Root.Transform.Position) > NicheDepth / 2 + 1;
        bool IsEmpty() => IsClear(Player.Instance.Transform) && IsClear(Partner.Instance.Fetters.Transform);
        kit.Graph(m =>
        {
            m.State("Shut", Kit.SendEventTo(Kit.Deactivate, line), new Check(isOpen) { YesEvent = "OPEN", EveryFrame = true })
                .On("OPEN", "Open");
            m.State("Open", Kit.SendEventTo(Kit.Activate, line),
                new Check(() => !isOpen() && IsEmpty()) { YesEvent = "SHUT", EveryFrame = true }).On("SHUT", "Shut");
        }, "Niche");
    }

    static Vector3 At(float yaw, float distance) => Rivet + Maths.Polar(yaw, distance);

    /// <summary>The floor, and a standing fan beyond its rim in each of the given directions.</summary>
    static Kit BuildFan(AreaBuilder area, params float[] backdropYaws)
    {
        var kit = area.Kit;
        kit.FanFloor(Rivet, Radius, HalfAngle);
        foreach (var (i, yaw) in backdropYaws.Index())
            kit.StandingFan(At(yaw, Radius + 5 + i % 2 * 5) - Vector3.UnitY, radius: 13 + i % 2 * 6, yaw, sunAngle: yaw * 1.3f);
        foreach (var side in Kit.Sides)
            foreach (var distance in (ReadOnlySpan<float>)[14, 21, 28])
                kit.Banner(At(side * HalfAngle, distance), height: 5.5f, yaw: side * 20);
        area.Bounds = Bounds.FromCenterSize(Middle + Vector3.UnitY * 5, new Vector3(44, 20, 36));
        return kit;
    }
}
