using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>The two areas of <see cref="Chapter5Map4"/>.</summary>
static class Anchor
{
    static readonly Vector3 Center = new(0, 0, 14);

    /// <summary>Two Carts and a gong that recalls how to make a strong spirit.</summary>
    public static void BuildApproach(AreaBuilder area)
    {
        var kit = area.Kit;
        var plateau = new Plateau(area, new(0, 0, 11), width: 21, depth: 30, GroundCovers.Rust).WithCrags(7, -140, 140);
        kit.Floor(new(0, 0, 10.4f), width: 5, depth: 25);
        kit.Talk(new(0, 1, 2), size: new(14, 4, 8), "VO_P0001_Anchor", when: ScreenText.Always);
        kit.Charger(new(-4.6f, 0, 6), Earth, "EarthCharger");
        kit.Charger(new(-4.8f, 0, 8.4f), Earth, "TwinCharger");
        kit.Charger(new(4.4f, 0, 6), Wind, "WindCharger");
        for (var z = 10; z <= 22; z += 6) kit.Mooring(new(0, 0, z), radius: 7.4f);
        var exit = plateau.EndAtRidge(yaw: 0, rise: 2.5f);
        var locks = kit.Locks(plateau.Rim(0, inset: 2.2f), width: 3.8f, exit);
        area.Hint("VO_P0001_HintTwins", afterSeconds: 35, () => locks[0].IsIn("Dark"), about: "TwinCharger");
        area.Hint("VO_P0001_HintBeatToys", afterSeconds: 25, () => locks[0].IsIn("Lit"));
        area.KeepSolved(kit.StrongGong(new(-3.6f, 0, 20), yaw: -15, Earth, locks[0]));
        // The second Cart waits for its turn: all three at once would leave no time to charge.
        var lastFight = area.Fight(area.KeepSolved(locks[1]),
            new Foe(MobSpecies.Cart, Earth, new(-0.6f, 0, 21)) { Patrol = [new(-1.6f, 0, 18), new(-0.6f, 0, 23)] });
        area.Fight(kit.Reveal(lastFight.Object.Named("LastFight")),
            new Foe(MobSpecies.Cart, Wind, new(3.6f, 0, 21)) { Drops = Fire, Revives = true },
            new Foe(MobSpecies.Kite, Fire, new(1.6f, 0, 24)) { Patrol = [new(-4, 0, 24), new(5, 0, 23)] });
        // On the second mooring, below its band.
        kit.SecretTarget(new(-6.3f, 1.7f, 15.4f), id: 1);
        area.Marker("SecretView", new(-4, 0, 9));
    }

    /// <summary>The scene, the cage, and two waves of mobs: one with the cage, one after its second hit.</summary>
    public static void BuildRing(AreaBuilder area)
    {
        var kit = area.Kit;
        new Plateau(area, Center + Vector3.UnitZ * 3, width: 33, depth: 42, GroundCovers.Rust).WithCrags(11, -68, 68, -105, 105, -140, 140);
        kit.Floor(new(0, 0, 0.8f), width: 4, depth: 5);
        kit.Terrace(Center, radius: 11);
        kit.AnchorRing(Center + new Vector3(0, 0.4f, 17));
        foreach (var (element, yaw) in new[] { (Fire, -105), (Earth, 80), (Wind, -58) })
            foreach (var side in Kit.Sides) kit.Charger(Center + Maths.Polar(yaw + side * 7, 9), element, $"{element}Charger");

        var goal = area.EndAtGoal(Center + Vector3.UnitZ * 12.6f, isLocked: true);
        var locks = kit.Locks(Center + Vector3.UnitZ * 14.6f, width: 4, goal, count: 3);
        var firstWave = BuildWave(kit, "FirstWave", locks[1],
            new Foe(MobSpecies.Cart, Fire, Center + Maths.Polar(35, 8)), new Foe(MobSpecies.Kite, Wind, Center + Maths.Polar(-30, 8)));
        var secondWave = BuildWave(kit, "SecondWave", locks[2],
            new Foe(MobSpecies.Kite, Earth, Center + Maths.Polar(-10, 9)));

        var swords =
            SwordModel.BuildEventCage(kit.Put("SwordCage", default), kit.Put("Summons", Center + Vector3.UnitZ * 22, 180).Transform);
        // At full size the blades would hide both her and the lock.
        foreach (var sword in swords._Swords) sword._Model.Transform.LocalScale = new Vector3(0.55f);
        BuildScene(kit, swords, kit.CageLock(Center, swords, closed: firstWave, halfBroken: secondWave, broken: locks[0]));
        area.Hint("VO_P0001_HintBeatToys", afterSeconds: 25, () => locks[0].IsIn("Lit"));
        // Not before the mobs are gone, whose hits would cut her short.
        kit.Talk(Center, size: new(50), "VO_P0001_CageBroken", when: () => locks[0].IsIn("Done"));
        // Said at once, or the end of the cage would pass for the end of the fight.
        kit.Talk(Center, size: new(50), "VO_P0001_HintBeatToys", when: () => locks[0].IsIn("Lit"));
        // On the back of the great ring.
        var secret = kit.SecretTarget(Center + new Vector3(-5, 1.7f, 18.25f), id: 2, yaw: 180);
        kit.Waymarks(secret, Center + new Vector3(-9, 0, 15), Center + new Vector3(-6.6f, 0, 21.8f));
        area.Marker("SecretView", Center + new Vector3(-5, 0, 22));
    }

    /// <summary>Returns the inactive object that holds the fight.</summary>
    static SceneObject BuildWave(Kit kit, string name, SceneObject opens, params Foe[] foes)
    {
        var wave = kit.Within(name, default);
        wave.Root.SetActive(false);
        wave.Fight([opens], foes);
        return wave.Root;
    }

    static void BuildScene(Kit kit, EventSwordCage swords, SceneObject cageLock)
    {
        const float DistanceMetres = 7.5f;
        kit.ColorPool(Center, radius: 14, ColorPoolPiece.Cold);
        var sabi = new SabiApparition(kit.Put("Sabi", Center + new Vector3(2.2f, 0.7f, -3), yaw: 206));
        var scene = StoryScene.OnRing(kit.Put("CageScene", Center - Vector3.UnitZ * DistanceMetres), s => s
            .PlacePartner(Vector3.UnitZ * DistanceMetres)
            .Do(() => sabi.Object.SetActive(true)).Sound("SE_MAP_SABI_APPEAR").LookAt(sabi.Object).Wait(0.8f)
            .Do(() => swords.Object.SetActive(true)).Say("VO_ANCHOR_Saw_01", "VoAction_Resolve", Mood.Sad, Mood.Resolved)
            .React(Mood.Resolved).Pose("Talk", 1.6f, sabi.Animator)
            .Say(sabi.Voice, "VO_ANCHOR_StopLooking_01", Mood.Stern, Mood.Angry).Wait(1.5f)
            .LookAt(null).React(Mood.Afraid).Pose("VoAction_Surprised", 1.5f).Sound("SE_THUNDER_STRIKE")
            .Do(() => swords.Command(EventSwordCage.ActiveElectricCageCommand)).Wait(1.5f)
            .FadeOut(0.4f, toWhite: true).Do(() => sabi.Object.SetActive(false)).FadeIn(0.4f));
        scene.Finished += () => cageLock.Get<StateMachine>()!.Send(Kit.Activate);
    }
}
