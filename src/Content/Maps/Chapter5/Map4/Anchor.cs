using static Game.Spirit;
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
        var plateau = new Plateau(area, new(0, 0, 11), width: 21, depth: 30).WithCrags(12, -45, 48, -90, 95, -140, 140);
        kit.Floor(new(0, 0, 10.4f), width: 5, depth: 25);
        kit.Remark(new(0, 1, 2), size: new(14, 4, 8), "VO_P0001_Anchor");
        kit.Charger(new(-4.6f, 0, 6), Earth, "EarthCharger");
        kit.Charger(new(-4.8f, 0, 8.4f), Earth, "TwinCharger");
        kit.Charger(new(4.4f, 0, 6), Wind, "WindCharger");
        foreach (var side in Kit.Sides) kit.Basalt(new(side * 5.4f, 0, 13 + side), height: 3.4f, radius: 1);
        var locks = kit.Locks(plateau.Rim(0, inset: 2.2f), width: 3.4f, plateau.EndAtRidge(yaw: 0, rise: 2.5f));
        kit.StrongGong(new(-3.6f, 0, 20), yaw: -15, Earth, locks[0]);
        area.Fight(locks[1], new Foe(MobKind.Cart, Earth, new(-0.6f, 0, 21)), new Foe(MobKind.Cart, Wind, new(3.6f, 0, 21)));
        // Behind the low stack on the right.
        kit.SecretTarget(new(5.6f, 0.9f, 15.6f), id: 1, yaw: 140);
        area.Marker("SecretView", new(1, 0, 19));
    }

    /// <summary>The scene, the cage, and two waves of mobs: one with the cage, one after its second hit.</summary>
    public static void BuildRing(AreaBuilder area)
    {
        var kit = area.Kit;
        new Plateau(area, Center, width: 33, depth: 36).WithCrags(13, -55, 55, -95, 95, -135, 135);
        kit.Floor(new(0, 0, 0.8f), width: 4, depth: 5);
        kit.Terrace(Center, radius: 11);
        kit.AnchorRing(Center + new Vector3(0, 0.4f, 17));
        foreach (var (element, yaw) in new[] { (Fire, -105), (Earth, 80), (Wind, -58) })
            foreach (var side in Kit.Sides) kit.Charger(OnCircle(yaw + side * 7, radius: 9), element, $"{element}Charger");

        var goal = area.EndAtGoal(Center + Vector3.UnitZ * 12.6f, isLocked: true);
        var locks = kit.Locks(Center + Vector3.UnitZ * 14.6f, width: 4, goal, count: 3);
        var firstWave = BuildWave(kit, "FirstWave", locks[1],
            new Foe(MobKind.Cart, Fire, OnCircle(35, radius: 8)), new Foe(MobKind.Kite, Wind, OnCircle(-30, radius: 8)));
        var secondWave = BuildWave(kit, "SecondWave", locks[2],
            new Foe(MobKind.Kite, Fire, OnCircle(20, radius: 9)), new Foe(MobKind.Kite, Earth, OnCircle(-10, radius: 9)));

        var swords =
            SwordModel.BuildEventCage(kit.Put("SwordCage", default), kit.Put("Summons", Center + Vector3.UnitZ * 22, 180).Transform);
        // At full size the blades would hide both her and the lock.
        foreach (var sword in swords._Swords) sword._Model.Transform.LocalScale = new Vector3(0.55f);
        BuildScene(kit, swords, kit.CageLock(Center, swords, closed: firstWave, halfBroken: secondWave, broken: locks[0]));
        // On the great ring, high up on the inside.
        kit.SecretTarget(Center + new Vector3(7.2f, 14, 16.4f), id: 2, yaw: 20);
    }

    static Vector3 OnCircle(float yaw, float radius) => Center + Maths.Euler(0, yaw, 0).Forward() * radius;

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
        const float DistanceMetres = 6;
        var sabi = kit.Put("Sabi", Center + new Vector3(4.4f, 1.4f, 1), yaw: 212, SabiApparition.Build);
        sabi.SetActive(false);
        var scene = StoryScene.OnRing(kit.Put("CageScene", Center - Vector3.UnitZ * DistanceMetres), s => s
            .PlacePartner(Vector3.UnitZ * DistanceMetres)
            .Do(() => sabi.SetActive(true)).Sound("SE_MAP_SABI_APPEAR").LookAt(sabi).Wait(0.8f)
            .Do(() => swords.Object.SetActive(true)).Say("VO_ANCHOR_Saw_01", "VoAction_Resolve")
            .Say(sabi.Get<VocalizationController>()!, "VO_ANCHOR_StopLooking_01").Wait(1.5f)
            .LookAt(null).Pose("VoAction_Surprised", 1.5f).Sound("SE_THUNDER_STRIKE")
            .Do(() => swords.Command(EventSwordCage.ActiveElectricCageCommand)).Wait(1.5f)
            .FadeOut(0.4f, toWhite: true).Do(() => sabi.SetActive(false)).FadeIn(0.4f));
        scene.Finished += () => cageLock.Get<StateMachine>()!.Send(Kit.Activate);
    }
}
