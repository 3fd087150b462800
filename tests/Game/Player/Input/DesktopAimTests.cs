namespace Tests;

/// <summary>Aiming and leaning with the mouse, at the spots of the real maps where they are hardest.</summary>
public sealed class DesktopAimTests
{
    static Transform Eyes => Devices.Space!.Head!;

    [Fact]
    public void A_lever_seen_past_the_edge_of_a_wall_is_the_target_of_both_hands()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        game.UseDesktopControls();
        var lever = game.The<Lever>("Area3");
        var center = lever.Object.GetInChildren<Collider>()!.Bounds.Center;
        var seenFrom = 0;
        for (var angle = 0; angle < 360; angle += 6)
        {
            var feet = lever.Transform.Position + Maths.Polar(angle, 1.9f);
            if (!NavMesh.Sample(feet, 0.15f, Player.Instance.NavMeshQueryFilter, out _)) continue;
            Player.Instance.WarpTo(feet, Quaternion.Identity);
            game.Health.Cure(100);
            game.LookAt(center);
            Physics.Ray(Eyes.Position, Eyes.Forward, out var hit, 5, Layers.Mask("Default", "Pointable"));
            if (hit.Collider?.Object.GetInParents<Lever>() != lever) continue;

            seenFrom++;
            foreach (var hand in Player.Instance.Hands)
            {
                Assert.True(hand.Pointer.CurrentPointable == lever, $"{hand._AttachHand} hand at {angle}°");
                var line = hand._ControlAction!._AimLineRenderer;
                var end = line.Transform.Position + line.Transform.Forward * line.Length;
                Assert.InRange(Vector3.Distance(end, hand.Pointer.CurrentHitInfo.Hit.Point), 0, 0.1f);
            }
            Assert.Equal(1, game.The<Crosshair>().Activation);
        }
        Assert.True(seenFrom > 15);

        game.LookAt(Eyes.Position + new Vector3(0, 5, 1));
        Assert.Equal((true, 0), (game.The<Crosshair>().IsShown, game.The<Crosshair>().Activation));
    }

    [Fact]
    public void A_charger_can_be_used_from_right_beside_it()
    {
        Charger charger = null!;
        using var yard = new GoalYard(build: kit => charger = kit.Charger(new(-4, 0, 4), Spirit.SpiritType.Fire));
        yard.Game.UseDesktopControls();
        for (var yaw = 0; yaw < 90; yaw += 15)
        {
            Player.Instance.WarpTo(charger.Transform.Position + Maths.Polar(yaw, 0.85f), Quaternion.Identity);
            yard.Game.LookAt(charger.Lv1Collider!.Bounds.Center);
            foreach (var hand in Player.Instance.Hands)
                Assert.True(hand.Pointer.CurrentPointable == charger, $"{hand._AttachHand} hand at {yaw}°");
        }
    }

    [Fact]
    public void A_shot_at_a_walking_mob_meets_it_and_is_not_taken_for_a_click_on_the_empty_charger_before_it()
    {
        Charger charger = null!;
        using var game = Battlefield.Open(kit =>
        {
            charger = kit.Charger(new(0, 0, 3), Spirit.SpiritType.Fire);
            var patrol = new Vector3[] { new(6, 0, 13), new(-6, 0, 13) };
            kit.Spawner(new Foe(MobSpecies.Clapper, Spirit.SpiritType.Fire, patrol[1]) { Patrol = [.. patrol] });
        });
        var mob = game.AwaitMob(game.The<MobSpawner>());
        mob.OverwritePlayerDetectionDistance(0.1f);
        game.UseDesktopControls();
        game.LookAt(charger.Lv1Collider!.Bounds.Center);
        game.Press(KeyCode.MouseLeft, frames: 5).RunUntil(() => MathF.Abs(mob.Transform.Position.X) < 4, seconds: 12);
        for (var i = 0; i < 30; i++) game.TurnTo(mob.Transform.Position + mob.ColliderCenter).Step();
        Assert.InRange(mob.Velocity.Length(), 0.8f, 5);
        var hitPoints = mob.HitPoint;
        game.Press(KeyCode.MouseLeft, frames: 5);
        Assert.Equal(ClickRefusal.None, Player.Instance.RightHandDevice._ControlAction!.Refusal);
        game.Run(seconds: 1.5f);
        Assert.True(mob.HitPoint < hitPoints);
    }

    [Fact]
    public void Pointing_at_the_partners_body_but_not_at_her_face_catches_the_fetters_that_she_hides()
    {
        using var yard = new GoalYard();
        yard.Game.UseDesktopControls();
        var partner = Partner.Instance;
        partner.Teleport(new Vector3(0, 0, 3), Maths.Euler(0, 180, 0), new Vector3(0.2f, 0, 4), Quaternion.Identity);
        Player.Instance.WarpTo(default(Vector3), Quaternion.Identity);
        yard.Game.LookAt(partner.HeadTransform.Position);
        foreach (var hand in Player.Instance.Hands) Assert.InRange(Maths.Angle(hand._Tip.Forward, Eyes.Forward), 0, 1);

        yard.Game.LookAt(partner.TorsoTransform.Position);
        yard.Game.Press(KeyCode.MouseLeft, frames: 5);
        Assert.True(partner.Fetters.Grabbable.IsBeingGrabbed || partner.Fetters.IsFettersCommandExecuting);
    }

    [Fact]
    public void A_hand_with_a_spirit_does_not_cover_the_aim_while_it_sweeps_over_distant_scenery()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var controls = game.UseDesktopControls();
        var court = game.Object("Area2").Transform;
        var feet = court.PointToWorld(new(0.8f, 0, 13));
        Player.Instance.WarpTo(feet, Quaternion.Identity);
        var charger = game.All<Charger>().MinBy(c => Vector3.Distance(c.Transform.Position, feet))!;
        game.LookAt(charger.Object.GetInChildren<Collider>()!.Bounds.Center);
        game.Press(KeyCode.MouseLeft, frames: 5);
        game.LookAt(court.PointToWorld(new(-3, 1.5f, 35)));
        game.Run(seconds: 1);

        // Across the lamp posts, gate and gong frame of the far isle.
        for (var i = 0; i < 600; i++)
        {
            controls.MoveMouse(new Vector2(0.025f / DesktopPlayer.MouseDegreesPerCount, 0));
            game.Step();
            Assert.InRange(Eyes.PointToLocal(Player.Instance.RightHandDevice._Shown.Position).X, 0.15f, 0.3f);
        }
        Assert.NotNull(Player.Instance.Hands[(int)Const.LeftOrRight.Right].HoldSpirit);
    }

    [Fact]
    public void A_carried_crate_hangs_below_the_middle_of_the_view_with_a_shadow_under_it()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        var controls = game.UseDesktopControls();
        var start = Player.Instance.Transform;
        var crate = new Kit(SceneObject.Create("Kit"), Palette.Of(1)).Crate(start.PointToWorld(new Vector3(0, 0, 4))).Get<Grabbable>()!;
        game.LookAt(crate.Transform.Position + Vector3.UnitY * 0.4f);
        controls.Set(KeyCode.MouseLeft, true);
        game.Run(seconds: 0.5f);
        game.LookAt(Eyes.Position + start.Forward);
        game.Run(seconds: 2);

        var inView = Eyes.PointToLocal(crate.Object.GetInChildren<Collider>()!.Bounds.Center);
        Assert.InRange(inView.X, -0.1f, 0.1f);
        Assert.InRange(inView.Y, -1, -0.4f);
        var shadow = game.All<CarryShadow>().Single(s => s.Get<Renderer>()!.IsShown);
        Assert.True((shadow.Transform.Position - crate.Transform.Position).Flat().Length() < 0.05f);
    }

    [Fact]
    public void Walking_works_after_leaning_over_an_edge()
    {
        using var game = GameDriver.Enter("Ch3_Map4");
        var controls = game.UseDesktopControls();
        Assert.True(NavMesh.Sample(new Vector3(-5, 0, 11.5f), 1, Player.Instance.NavMeshQueryFilter, out var edge));
        var start = edge.Position;
        Player.Instance.WarpTo(start, Maths.LookRotation(new Vector3(0.33f, 0, 0.7f)));
        controls.Set(KeyCode.Shift, true);
        for (var i = 0; i < 30; i++)
        {
            controls.MoveMouse(new Vector2(0, -18));
            game.Step();
        }
        controls.Set(KeyCode.Shift, false);
        game.Press(KeyCode.S, frames: 45);
        Assert.True(Vector3.Distance(Player.Instance.Transform.Position.Flat(), start.Flat()) > 0.5f,
            $"{Player.Instance.Transform.Position}");
    }

    [Theory]
    [InlineData(0.19f)]
    [InlineData(0.5f)]
    public void A_fast_lean_along_a_wall_keeps_the_head_outside(float gap)
    {
        using var game = Gym.Play(scene =>
            Gym.Box(scene, "Wall", new Vector3(gap + 0.5f, 1.5f, 0), new Vector3(1, 3, 10), build: o => o.Add<DiveInObject>()));
        var controls = game.UseDesktopControls();
        controls.Set(KeyCode.Shift, true);
        for (var i = 0; i < 30; i++)
        {
            controls.MoveMouse(new Vector2(60, i % 2 == 0 ? 250 : -250));
            game.Step();
            Assert.False(Player.Instance.DiveInControl.IsInsideObject || Eyes.Position.X > gap - 0.18f, $"{Eyes.Position}");
        }
    }

    [Fact]
    public void A_lost_focus_is_explained()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        Devices.SetFocus(false);
        Assert.Contains(game.Step(3).Texts, text => text.StartsWith("Paused"));
        Devices.SetFocus(true);
        Assert.DoesNotContain(game.Step(3).Texts, text => text.StartsWith("Paused"));
    }
}
