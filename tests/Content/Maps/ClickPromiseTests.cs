namespace Tests;

/// <summary>What the crosshair promises, a click of either button delivers: tried on the targets of each area, from all round.</summary>
public sealed class ClickPromiseTests
{
    const float ReachMetres = 38;

    /// <summary>Where a target is tried, from its middle, as shares of its half size. Half of it may be hidden.</summary>
    static readonly Vector3[] Parts = [default, new(0.6f, 0, 0.6f), new(-0.6f, 0, -0.6f), new(0, 0.7f, 0), new(0, -0.7f, 0)];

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
            var targets = game.All<Pointable>().FindAll(target => target is Charger or Grabbable or Lever);
            foreach (var target in targets) Try(game, controls, target);
            foreach (var target in targets)
                for (var yaw = 0; yaw < 360; yaw += RunLength.Of(brief: 180, full: 40))
                    if (StandBefore(target, yaw, metres: 3 + yaw % 7)) Try(game, controls, target);
        }
    }

    /// <summary>Behind a machine and through its gaps one clicks exactly what one sees.</summary>
    [Fact]
    public void A_charger_behind_a_launch_pad_can_be_clicked_wherever_it_shows()
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.LaunchPad(new(-4, 0, 6), size: 1.2f);
            kit.Charger(new(-1.2f, 0, 9), Spirit.SpiritType.Earth);
        });
        var controls = yard.Game.UseDesktopControls();
        var charger = yard.Game.The<Charger>();
        var tried = 0;
        for (var x = -6f; x < -2; x += 0.4f)
        {
            Player.Instance.WarpTo(new Vector3(x, 0, 2.5f), Quaternion.Identity);
            tried += Try(yard.Game, controls, charger) ? 1 : 0;
        }
        Assert.InRange(tried, 8, 10);
    }

    [Theory]
    [InlineData(Spirit.SpiritType.Fire)]
    [InlineData(Spirit.SpiritType.Wind)]
    public void A_full_hand_shoots_at_whatever_shows_beside_a_charger(Spirit.SpiritType inFront)
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.Charger(new(-4, 0, 2), Spirit.SpiritType.Fire, "Source");
            kit.Charger(new(-4, 0, 6), inFront, "InFront");
            kit.Gong(new(-3.1f, 0, 9), yaw: 0, Spirit.SpiritType.Fire);
        });
        var game = yard.Game;
        game.UseDesktopControls();
        Player.Instance.WarpTo(new Vector3(-4, 0, 0), Quaternion.Identity);
        game.LookAt(CenterOf(game.The<Charger>("Source")));
        game.Press(KeyCode.MouseLeft).Run(seconds: 2);
        var hand = Player.Instance.RightHandDevice;
        Assert.NotNull(hand.HoldSpirit);

        Player.Instance.WarpTo(new Vector3(-4, 0, 2.9f), Quaternion.Identity);
        var shown = 0;
        for (var x = -5f; x < -1.8f; x += 0.05f)
        {
            game.LookAt(new Vector3(x, 1.7f, 9));
            Physics.Ray(Eyes.Position, Eyes.Forward, out var hit, ReachMetres, PointerLayers & ~(1 << Const.LayerChargerLv2));
            if (!SpiritCollisionController.IsTarget(hit.Collider)) continue;
            shown++;
            Assert.Null(hand.Pointer.CurrentPointable);
        }
        Assert.True(shown > 3);
    }

    [Fact]
    public void A_machine_that_would_do_nothing_is_not_promised_and_says_why()
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.LaunchPad(new(-4, 0, 6));
            kit.Panel(new(4, 0, 6), yaw: 0, activeSeconds: 1);
            var post = kit.LightningPost(new(9, 0, 9), rechargeSeconds: null);
            kit.LightningRod(new(7, 0, 6), post);
            post.SetActive(false);
            kit.Charger(new(0, 0, 6), Spirit.SpiritType.Fire);
            kit.Grille(new(-7, 0, 4), width: 2);
            kit.Crate(new(-7, 0.3f, 5));
        });
        var game = yard.Game;
        game.UseDesktopControls();
        Player.Instance.WarpTo(new Vector3(0, 0, 1), Quaternion.Identity);
        Partner.Instance.Teleport(new Vector3(0, 0, -4), Quaternion.Identity);
        ClickInVain(game.The<Lever>("LaunchPad"), "Nothing is on the pad yet");
        ClickInVain(game.The<Lever>("LightningRod"), "It works only while its post sparks");
        ClickInVain(game.The<PartnerGimmickRetryable>(), "Only she can work this");
        Player.Instance.WarpTo(new Vector3(-7, 0, 1), Quaternion.Identity);
        ClickInVain(game.The<Grabbable>("Crate"), "You can't reach through the lattice");
        Player.Instance.WarpTo(new Vector3(0, 0, 1), Quaternion.Identity);
        game.LookAt(CenterOf(game.The<Charger>()));
        game.Press(KeyCode.MouseLeft).Run(seconds: 2);
        Assert.NotNull(Player.Instance.RightHandDevice.HoldSpirit);
        // The left hand is empty. The right one shoots its spirit over the charger.
        foreach (var button in (KeyCode[])[KeyCode.MouseRight, KeyCode.MouseLeft])
            ClickInVain(game.The<Charger>(), "Empty until its spirit has been used", button);

        void ClickInVain(Pointable target, string reason, KeyCode button = KeyCode.MouseLeft)
        {
            game.LookAt(CenterOf(target));
            Assert.Equal(0, game.The<Crosshair>().Activation);
            game.Press(button).Run(seconds: 1);
            Assert.Contains(game.Texts, text => text.StartsWith(reason));
            game.Run(seconds: 6);
        }
    }

    [Theory]
    [InlineData(0.8f, false)]
    [InlineData(2.5f, true)]
    public void A_shot_over_an_empty_charger_that_closely_misses_a_target_was_not_meant_for_the_charger(float missMetres, bool isExplained)
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.Charger(new(-4, 0, 6), Spirit.SpiritType.Fire);
            kit.Gong(new(missMetres - 4, 0, 8), yaw: 0, Spirit.SpiritType.Fire);
        });
        var game = yard.Game;
        game.UseDesktopControls();
        Player.Instance.WarpTo(new Vector3(-4, 0, 1), Quaternion.Identity);
        game.LookAt(CenterOf(game.The<Charger>()));
        game.Press(KeyCode.MouseLeft).Run(seconds: 2);
        game.Press(KeyCode.MouseLeft).Run(seconds: 1);
        Assert.Null(Player.Instance.RightHandDevice.HoldSpirit);
        Assert.Equal(isExplained, game.Texts.Any(text => text.StartsWith("Empty until")));
    }

    [Fact]
    public void A_shot_at_something_behind_a_lattice_is_explained()
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.Charger(new(0, 0, 6), Spirit.SpiritType.Fire);
            kit.Grille(new(-4, 0, 4), width: 2, height: 3);
            kit.Gong(new(-4, 0, 7), yaw: 0, Spirit.SpiritType.Fire);
        });
        var game = yard.Game;
        game.UseDesktopControls();
        Partner.Instance.Teleport(new Vector3(0, 0, -4), Quaternion.Identity);
        Player.Instance.WarpTo(new Vector3(0, 0, 1), Quaternion.Identity);
        game.LookAt(CenterOf(game.The<Charger>()));
        game.Press(KeyCode.MouseLeft).Run(seconds: 2);
        Player.Instance.WarpTo(new Vector3(-4, 0, 1), Quaternion.Identity);
        game.LookAt(new Vector3(-4, 1.7f, 7));
        game.Press(KeyCode.MouseLeft).Run(seconds: 1);
        Assert.Contains("You can't reach through the lattice", game.Texts);
    }

    /// <summary>A charger that can strengthen a held spirit is easier to hit, also for the empty hand.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(0.9f, true)]
    [InlineData(4, false)]
    public void Either_hand_can_use_a_charger_from_as_far_beside_it(float metresBeside, bool canUse)
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.Charger(new(-4, 0, 2), Spirit.SpiritType.Fire, "Source");
            kit.Charger(new(-4, 0, 8), Spirit.SpiritType.Fire, "Twin");
        });
        var game = yard.Game;
        game.UseDesktopControls();
        Player.Instance.WarpTo(new Vector3(-4, 0, 0), Quaternion.Identity);
        game.LookAt(CenterOf(game.The<Charger>("Source")));
        game.Press(KeyCode.MouseLeft).Run(seconds: 2);
        Player.Instance.WarpTo(new Vector3(-4, 0, 3), Quaternion.Identity);
        game.LookAt(CenterOf(game.The<Charger>("Twin")) + Vector3.UnitX * metresBeside);
        Assert.Equal(canUse ? Vector2.One : Vector2.Zero, game.The<Crosshair>().Halves);
        game.Press(KeyCode.MouseRight);
        Assert.Equal(canUse, Player.Instance.LeftHandDevice.HoldSpirit != null);
    }

    /// <summary>The volume that makes the second charger easier to hit reaches the player's hand.</summary>
    [Fact]
    public void A_spirit_is_strengthened_from_any_distance_to_the_second_charger()
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.Charger(new(-6, 0, 4), Spirit.SpiritType.Fire, "First");
            kit.Charger(new(-2, 0, 4), Spirit.SpiritType.Fire, "Second");
        });
        var human = new HumanPlayer(yard.Game);
        for (var metres = 0.8f; metres < 2; metres += 0.1f)
        {
            PointAndClick("First", metres: 3);
            PointAndClick("Second", metres);
            Assert.True(Player.Instance.RightHandDevice.HoldSpirit?.IsLevelUp, $"Not from {metres:0.0} m");
            Player.Instance.ForcedReleaseSpirit();
            human.Wait(8);
        }

        void PointAndClick(string name, float metres)
        {
            var charger = yard.Game.The<Charger>(name);
            Player.Instance.WarpTo(charger.Transform.Position - Vector3.UnitZ * metres, Quaternion.Identity);
            human.LookAt(() => CenterOf(charger));
            human.Wait(0.5f);
            human.PullTrigger();
            human.Wait(1);
        }
    }

    /// <summary>On a slow machine, a turn and the click after it can arrive in one frame.</summary>
    [Fact]
    public void A_click_right_after_a_turn_takes_what_the_player_has_turned_to()
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.Charger(new(-4, 0, 6), Spirit.SpiritType.Fire, "Left");
            kit.Charger(new(0, 0, 6), Spirit.SpiritType.Earth, "Right");
        });
        var game = yard.Game;
        game.UseDesktopControls();
        Player.Instance.WarpTo(new Vector3(-2, 0, 0), Quaternion.Identity);
        game.LookAt(CenterOf(game.The<Charger>("Left")));
        game.TurnTo(CenterOf(game.The<Charger>("Right"))).Press(KeyCode.MouseLeft).Run(seconds: 1);
        Assert.Equal(Spirit.SpiritType.Earth, Player.Instance.RightHandDevice.HoldSpirit?.Type);
    }

    [Fact]
    public void A_target_out_of_reach_is_marked_as_too_far()
    {
        using var yard = new GoalYard(build: kit => kit.Charger(new(0, 0, 60), Spirit.SpiritType.Fire));
        yard.Game.UseDesktopControls();
        var charger = yard.Game.The<Charger>();
        var crosshair = yard.Game.The<Crosshair>();
        foreach (var (distance, isTooFar) in ((float, bool)[])[(50, true), (30, false)])
        {
            Player.Instance.WarpTo(charger.Transform.Position - Vector3.UnitZ * distance, Quaternion.Identity);
            yard.Game.LookAt(CenterOf(charger));
            Assert.Equal(isTooFar ? (0, 1) : (1, 0), (crosshair.Activation, crosshair.TooFar));
            yard.Game.Press(KeyCode.MouseLeft).Run(seconds: 1);
            Assert.Equal(isTooFar, yard.Game.Texts.Any(text => text.StartsWith("Out of reach")));
            yard.Game.Run(seconds: 6);
        }
        yard.Game.LookAt(Eyes.Position + Vector3.UnitY * 9 + Vector3.UnitZ);
        Assert.Equal((0, 0), (crosshair.Activation, crosshair.TooFar));
    }

    /// <summary>Clicks the target with both buttons, if any of its parts shows.</summary>
    static bool Try(GameDriver game, Controls controls, Pointable target)
    {
        if (VisiblePoint(target) is not { } point) return false;
        game.LookAt(point);
        var isUsable = IsUsable(target);
        game.Step(5);
        // It may have moved or just come alive, or somebody may have stepped before it.
        if (!IsInView(target) || IsUsable(target) != isUsable) return false;
        Assert.True(game.The<Crosshair>().Activation == (isUsable ? 1 : 0), $"{target.Object.Path} from {Eyes.Position}");
        if (!isUsable) return false;
        Click(game, target, KeyCode.MouseRight, Player.Instance.LeftHandDevice);
        if (IsInView(target) && IsUsable(target))
            Click(game, target, KeyCode.MouseLeft, Player.Instance.RightHandDevice);
        return true;
    }

    static bool StandBefore(Pointable target, float yaw, float metres)
    {
        var place = target.Transform.Position + Maths.Polar(yaw, metres);
        if (!target.IsEnabled || !NavMesh.Sample(place, 1, Player.Instance.NavMeshQueryFilter, out var ground)) return false;
        Player.Instance.WarpTo(ground.Position, Quaternion.Identity);
        return true;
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
        Assert.True(isDelivered, $"{target.Object.Path} from {Eyes.Position}, by the {hand._AttachHand} hand");
        game.DesktopControls.Set(button, false);
        game.Step(2);
        if (hand.HoldSpirit == null) return;
        hand.ForcedReleaseSpirit();
        (target as Charger)?.ResetCharger();
        game.Step(3);
    }

    static Vector3 CenterOf(Pointable target) => target.Object.GetInChildren<Collider>()!.Bounds.Center;

    static Vector3? VisiblePoint(Pointable target)
    {
        if (!target.IsEnabled || target.Object.GetInChildren<Collider>() is not { Bounds: var bounds }) return null;
        foreach (var part in Parts)
        {
            var point = bounds.Center + bounds.Size / 2 * part;
            if (Meets(target, (point - Eyes.Position).Normalized())) return point;
        }
        return null;
    }

    static bool IsUsable(Pointable target) => target is not Triggerable { CanActivate: false };

    static bool IsInView(Pointable target) => target.IsEnabled && Meets(target, Eyes.Forward);

    static bool Meets(Pointable target, Vector3 direction) =>
        Physics.Ray(Eyes.Position, direction, out var hit, ReachMetres, PointerLayers)
        && hit.Collider!.Object.GetInParents<Pointable>() == target;
}
