using static Game.Spirit;

namespace Content;

/// <summary>A calm walk over two isles, until Sabi appears and sends the dark ball. The way opens once she is pulled free.</summary>
static class SabisWarning
{
    static readonly Vector3 Meeting = new(-9, 0, 25);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 2.5f), width: 13, depth: 13);
        kit.Terrace(new(0, 0, 2), radius: 4);
        kit.Sail(new(4.6f, -0.08f, 5.4f), height: 13, yaw: 25);
        kit.Charger(new(-3.6f, 0, 3), SpiritType.Wind);
        kit.RopeBridge(new(-1.6f, 0, 7), new(-6, 0, 17.6f));

        kit.Isle(Meeting - Vector3.UnitY * 0.08f, width: 21, depth: 21);
        kit.Terrace(Meeting, radius: 7);
        kit.Sail(Meeting + new Vector3(-7.4f, -0.08f, 3), height: 18, yaw: -30);
        kit.Tree(Meeting + new Vector3(-6, -0.08f, -5.6f), height: 5);
        kit.Petals(Meeting, width: 16);
        kit.HangingTower(new(12, 20, 30), width: 6);
        kit.HangingTower(new(-34, 14, 44), width: 8, floors: 5);
        // Behind the first sail, seen from the second isle.
        kit.SecretTarget(new(6.2f, 7, 7.4f), id: 1, yaw: 140);

        var shutter = area.EndAtRopeBridge(Meeting + Maths.Euler(0, 50, 0).Forward() * 8.4f, yaw: 50, rise: 1);
        BuildScene(kit, kit.Ambush(Meeting, size: default, shutter));
        area.Bounds = Bounds.FromCenterSize(new Vector3(-4, 5, 18), new Vector3(36, 20, 46));
    }

    static void BuildScene(Kit kit, SceneObject ambush)
    {
        var sabi = kit.Put("Sabi", Meeting + new Vector3(-1.6f, 1.4f, 4.6f), yaw: 170, SabiApparition.Build);
        sabi.SetActive(false);
        StoryScene.OnRing(kit.Put("Warning", Meeting - Vector3.UnitZ * 2), s => s
            .Do(() => sabi.SetActive(true)).Sound("SE_MAP_SABI_APPEAR").LookAt(sabi).Wait(1).Say("VO_WARNING_Sabi_01", "VoAction_Surprised")
            .Say(sabi.Get<VocalizationController>()!, "VO_WARNING_SitStill_01").Wait(0.4f)
            .FadeOut(0.4f, toWhite: true).Do(() => sabi.SetActive(false)).FadeIn(0.4f).Activate(ambush));
    }
}
