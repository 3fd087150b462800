namespace Tests;

/// <summary>What the crosshair promises, a click of either button delivers: tried on all targets in sight of each area's start.</summary>
public sealed class ClickPromiseTests
{
    const float ReachMetres = 38;

    public static TheoryData<string> Maps => [.. MapRecipes.All.Where(map => !map.IsBossMap).Select(map => map.Id)];

    static Transform Eyes => Devices.Space!.Head!;
    static int PointerLayers => Player.Instance.RightHandDevice._ControlAction!._PointerHitLayerMask;

    [Theory]
    [MemberData(nameof(Maps))]
    public void Every_target_in_sight_can_be_clicked(string mapId)
    {
        using var game = GameDriver.Enter(mapId);
        var controls = game.UseDesktopControls();
        game.Health.SetInvincibleMode(true);
        foreach (var area in Map.Current!._Areas.Where(area => area.Name.StartsWith("Area")))
        {
            area.JumpTo();
            game.Run(seconds: 1);
            foreach (var target in game.All<Pointable>().Where(target => target is Charger or Grabbable or Lever))
            {
                if (!IsInSight(target)) continue;
                DesktopAimTests.LookAt(game, controls, CenterOf(target));
                // It may have moved, or somebody may have stepped before it.
                if (!IsInSight(target)) continue;
                Assert.Equal(1, game.The<Crosshair>().Activation);
                Click(game, target, KeyCode.MouseRight, Player.Instance.LeftHandDevice);
                Click(game, target, KeyCode.MouseLeft, Player.Instance.RightHandDevice);
            }
        }
    }

    [Fact]
    public void A_target_out_of_reach_is_marked_as_too_far()
    {
        using var yard = new GoalYard(build: kit => kit.Charger(new(0, 0, 60), Spirit.SpiritType.Fire));
        var controls = yard.Game.UseDesktopControls();
        var charger = yard.Game.The<Charger>();
        var crosshair = yard.Game.The<Crosshair>();
        foreach (var (distance, isTooFar) in ((float, bool)[])[(50, true), (30, false)])
        {
            Player.Instance.WarpTo(charger.Transform.Position - Vector3.UnitZ * distance, Quaternion.Identity);
            DesktopAimTests.LookAt(yard.Game, controls, CenterOf(charger));
            Assert.Equal(isTooFar ? (0, 1) : (1, 0), (crosshair.Activation, crosshair.TooFar));
        }
        DesktopAimTests.LookAt(yard.Game, controls, Eyes.Position + Vector3.UnitY * 9 + Vector3.UnitZ);
        Assert.Equal((0, 0), (crosshair.Activation, crosshair.TooFar));
    }

    static void Click(GameDriver game, Pointable target, KeyCode button, HandDevice hand)
    {
        var hasActed = false;
        void Listen() => hasActed = true;
        hand.AddHandleDownTriggeredListener(Listen);
        game.DesktopControls.Set(button, true);
        game.Step(4);
        hand.RemoveHandleDownTriggeredListener(Listen);
        var isDelivered = target switch
        {
            Grabbable grabbable => hand.IsGrabbing(grabbable),
            Charger => hand.HoldSpirit != null,
            _ => hasActed,
        };
        Assert.True(isDelivered, $"{target.Name} {Vector3.Distance(Eyes.Position, CenterOf(target))} m from the {hand._AttachHand} hand");
        game.DesktopControls.Set(button, false);
        game.Step(2);
        if (hand.HoldSpirit == null) return;
        hand.ForcedReleaseSpirit();
        game.RunUntil(() => target.IsEnabled).Step(3);
    }

    static Vector3 CenterOf(Pointable target) => target.Object.GetInChildren<Collider>()!.Bounds.Center;

    static bool IsInSight(Pointable target) =>
        target.IsEnabled && target.Object.GetInChildren<Collider>() != null
        && Physics.Ray(Eyes.Position, (CenterOf(target) - Eyes.Position).Normalized(), out var hit, ReachMetres, PointerLayers)
        && hit.Collider!.Object.GetInParents<Pointable>() == target;
}
