namespace Tests;

public sealed class CureTests
{
    static Partner Partner => Partner.Instance;
    static JoinHandCure Cure => Partner.JoinHandCure;

    static void StandAt(float metresFromHer) => Player.Instance.Transform.Position = new Vector3(0, 0, 3 - metresFromHer);

    static void StartCure(GoalYard yard, int damage, KeyCode key)
    {
        StandAt(0.85f);
        yard.Wound(damage);
        yard.Game.RunUntil(() => GoalYard.IsIn("WaitJoinHand")).Press(key).RunUntil(() => Cure.IsCuring, seconds: 2);
    }

    [Theory]
    [InlineData(ControlScheme.Desktop)]
    [InlineData(ControlScheme.DesktopWarp)]
    [InlineData(ControlScheme.Headset)]
    public void Holding_both_her_hands_heals_to_full_and_leaves_both_free(ControlScheme controls)
    {
        using var yard = new GoalYard(controls);
        yard.Wound(65);
        yard.Bot.GetCured();
        Assert.Equal((int)MathF.Ceiling(65 / Cure._CureHP), yard.Game.Sounds.Count(id => id == "SE_PTN_CURE"));
        yard.Bot.Wait(Partner.IsIdle, 5);
        Assert.False(Partner.IsJoiningHand);
        Assert.Equal(0, Partner.IK.FBBIK!.RightHand.PositionWeight);
        Assert.True(Player.Instance.LeftHandDevice.IsHoldingDevice && Player.Instance.RightHandDevice.IsHoldingDevice);
    }

    [Theory]
    [InlineData(40, 2, JoinHandCure.State.Inactive)]
    [InlineData(60, 2, JoinHandCure.State.CureGuide)]
    [InlineData(60, 4, JoinHandCure.State.CureCall)]
    [InlineData(60, 6, JoinHandCure.State.Inactive)]
    [InlineData(80, 4, JoinHandCure.State.CureGuide)]
    [InlineData(80, 9, JoinHandCure.State.CureCall)]
    public void She_calls_or_offers_her_hands_by_wound_and_distance(int damage, float metres, JoinHandCure.State expected)
    {
        using var yard = new GoalYard();
        StandAt(metres);
        yard.Wound(damage);
        yard.Game.Run(seconds: 4);
        Assert.Equal(expected, Cure.CurrentState);
        var isWaiting = expected != JoinHandCure.State.Inactive;
        Assert.Equal(isWaiting, GoalYard.IsIn("WaitJoinHand"));
        Assert.Equal(isWaiting, yard.Game.Texts.Any(text => text.Contains("join hands")));

        StandAt(12);
        yard.Game.RunUntil(Partner.IsIdle, seconds: 2);
    }

    [Fact]
    public void While_a_boss_attacks_she_does_not_call_but_the_key_that_heals_is_named()
    {
        using var yard = new GoalYard();
        Cure._CallVoices.Opening = static () => false;
        StandAt(2.5f);
        yard.Wound(60);
        yard.Game.Run(seconds: 4);
        Assert.Contains("Stand before her and join hands to heal: F", yard.Game.Texts);
        Assert.DoesNotContain(yard.Game.Sounds, id => id.StartsWith("VO_P0001_CureCall"));
        yard.Game.Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 3);
    }

    [Fact]
    public void Without_the_gauge_a_player_who_asks_too_early_reads_the_health()
    {
        using var yard = new GoalYard();
        yard.Wound(40);
        yard.Game.Press(KeyCode.G).Press(KeyCode.F).Run(seconds: 0.6f);
        Assert.False(Player.Instance.LeftHandDevice.IsHoldingDevice);
        Assert.Contains("She can heal you below 50%\nYou still have 60%", yard.Game.Texts);
    }

    [Fact]
    public void A_wounded_player_who_carries_her_reads_how_she_could_heal_him()
    {
        const string Hint = "Set her down and join hands to heal: F";
        using var yard = new GoalYard();
        yard.Bot.PullIn("Fetters");
        Assert.DoesNotContain(Hint, yard.Game.Run(seconds: 1).Texts);
        yard.Wound(60);
        Assert.Contains(Hint, yard.Game.Run(seconds: 1).Texts);

        yard.Game.Press(KeyCode.F).Run(seconds: 0.6f);
        Assert.Contains("Set her down first to join hands", yard.Game.Texts);
        yard.Bot.Drop("Area1/Floor");
        yard.Game.Press(KeyCode.F).Run(seconds: 0.5f);
        Assert.True(Partner.Fetters.IsMountedPartner);
        Assert.Contains("She is about to reach out to you", yard.Game.Texts);
        yard.Game.RunUntil(() => Cure.IsCuring, seconds: 6);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void She_turns_round_to_a_player_behind_her(float calledFromMetres)
    {
        using var yard = new GoalYard();
        Partner.ForceResetTurnToPlayer(false);
        StandAt(-calledFromMetres);
        yard.Wound(60);
        yard.Game.Run(seconds: 3);
        StandAt(-2);
        yard.Game.Run(seconds: 3);
        Assert.Equal(0, Maths.Angle(Partner.Transform.Forward, Vector3.UnitZ), 10f);
        Assert.Equal(JoinHandCure.State.CureGuide, Cure.CurrentState);
    }

    /// <summary>A lattice screen, a rock or nothing stands between the two, and she faces anywhere.</summary>
    [Theory]
    [InlineData(0, 1.4f, 180)]
    [InlineData(20, 1.1f, 180)]
    [InlineData(160, 1.2f, 0)]
    [InlineData(90, 2, 90)]
    [InlineData(0, 7, 180)]
    [InlineData(200, 8, 30)]
    public void One_press_takes_the_player_round_whatever_stands_between_them(float playerAngle, float metres, float partnerYaw)
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.ShieldWall(new(0, 0, 2.4f), strength: 100, width: 4.2f, height: 3);
            kit.Rock(new(2.2f, 0, 3.4f), 1);
        });
        Partner.Teleport(new Vector3(0, 0, 3), Maths.Euler(0, partnerYaw, 0), new Vector3(0.8f, 0, 3.4f), Quaternion.Identity);
        Player.Instance.WarpTo(new Vector3(0, 0, 3) + Maths.Polar(180 + playerAngle, metres), Quaternion.Identity);
        yard.Game.Run(seconds: 0.5f);
        yard.Wound(80);
        yard.Game.Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 8);
        Assert.True(PartnerHandAction.IsWayFree);
        yard.Game.RunUntil(() => yard.Game.Health.IsFullHealth, seconds: 14);
    }

    /// <summary>She may just be calling, turning round or flinching, and the player may stand anywhere and look anywhere.</summary>
    [Fact]
    public void One_press_heals_to_full_at_any_moment_and_from_anywhere()
    {
        using var yard = new GoalYard(build: kit => kit.ShieldWall(new(-3, 0, 3), strength: 100, width: 3));
        var random = new Random(5);
        float Between(float low, float high) => low + (high - low) * random.NextSingle();
        for (var round = 0; round < RunLength.Of(brief: 12, full: 100); round++)
        {
            Player.Instance.WarpTo(new Vector3(Between(-6, 6), 0, Between(-5, 8)), Maths.Euler(0, Between(0, 360), 0));
            // Her ball often lies between the two.
            var toPlayer = (Player.Instance.Transform.Position - Partner.Transform.Position).Flat().Normalized();
            Partner.Teleport(Partner.Transform.Position, Maths.Euler(0, Between(0, 360), 0), toPlayer * 0.8f + Partner.Transform.Position,
                Quaternion.Identity);
            yard.Wound(random.Next(55, 95));
            yard.Game.Run(Between(0.1f, 4)).Press(KeyCode.F);
            var start = Player.Instance.Transform.Position;
            var isHealed = false;
            var hasReachedOut = false;
            var isUnderFire = round % 3 == 0;
            for (var time = 0f; time < 26 && !isHealed; time += 0.1f)
            {
                isHealed = yard.Game.Run(seconds: 0.1f).Health.IsFullHealth;
                var holdsDevice = Player.Instance.RightHandDevice.IsHoldingDevice;
                Assert.False(hasReachedOut && holdsDevice && !isHealed, $"Round {round}: the hand goes back to its device.");
                hasReachedOut |= !holdsDevice;
                // A shot that was already on its way parts them for a moment.
                if (isUnderFire && Cure.IsCuring) yard.Wound(25);
                isUnderFire &= !Cure.IsCuring;
            }
            Assert.True(isHealed, $"Round {round}, from {start} to {Partner.Transform.Position}, {Cure.CurrentState}");
            yard.Game.Run(seconds: 2);
        }
    }

    /// <summary>Two seconds of it are her recovery from the hit. If a click lifts her ball, she has to leave that first.</summary>
    [Fact]
    public void One_press_near_her_heals_at_once_whatever_is_clicked_or_dodged_meanwhile()
    {
        const float MaxSeconds = 2.5f, MaxSecondsAfterRide = 4.5f;
        KeyCode?[] actions = [null, KeyCode.MouseLeft, KeyCode.MouseRight, KeyCode.A, KeyCode.D, KeyCode.S, KeyCode.F];
        using var yard = new GoalYard(build: kit => kit.Charger(new(-3, 0, 8), Spirit.SpiritType.Fire));
        var random = new Random(3);
        for (var round = 0; round < 2 * actions.Length; round++)
        {
            var action = actions[round % actions.Length];
            var place = Partner.Transform.Position + Maths.Polar(random.Next(360), 1 + 1.5f * random.NextSingle());
            Player.Instance.WarpTo(place, Maths.Euler(0, random.Next(360), 0));
            yard.Wound(60);
            yard.Game.Press(KeyCode.F);
            var (start, actionStart, hasRidden) = (Clock.Now, 0.2f + random.NextSingle(), false);
            while (!Cure.IsCuring)
            {
                var seconds = Clock.Now - start;
                Assert.True(seconds < (hasRidden ? MaxSecondsAfterRide : MaxSeconds), $"{action} at {actionStart} s, from {place}");
                if (action is { } key) yard.Game.DesktopControls.Set(key, seconds > actionStart && seconds < actionStart + 0.25f);
                hasRidden |= yard.Game.Step().The<Fetters>().IsMountedPartner;
            }
            yard.Game.RunUntil(() => yard.Game.Health.IsFullHealth, seconds: 14).Run(seconds: 2);
        }
    }

    [Theory]
    [InlineData(1.2f, true)]
    [InlineData(1.8f, false)]
    public void A_second_press_that_comes_as_the_hands_join_does_not_let_go(float secondsAfterJoining, bool stillHolds)
    {
        using var yard = new GoalYard();
        StandAt(2.5f);
        yard.Wound(60);
        yard.Game.Run(seconds: 0.3f).Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 3);
        yard.Game.Run(secondsAfterJoining).Press(KeyCode.F).Run(seconds: 0.5f);
        Assert.Equal(stillHolds, Cure.IsCuring);
    }

    [Fact]
    public void Until_she_offers_her_hands_he_can_look_round_and_walk_away()
    {
        using var yard = new GoalYard();
        StartCure(yard, damage: 90, KeyCode.F);
        yard.Wound(1);
        yard.Game.Press(KeyCode.A).Run(seconds: 0.5f).Press(KeyCode.F);
        for (var turned = 0; turned < 90; turned += 3)
        {
            yard.Game.DesktopControls.MoveMouse(new Vector2(3 / DesktopPlayer.MouseDegreesPerCount, 0));
            yard.Game.Step();
        }
        Assert.Equal(90, Player.Instance.FaceTransform!.Rotation.Yaw(), 12f);

        yard.Wound(1);
        yard.Game.Run(seconds: 0.6f);
        Assert.Contains(yard.Game.Texts, text => text.StartsWith("Hits put the healing off"));

        yard.Game.DesktopControls.Set(KeyCode.S, true);
        yard.Game.Run(seconds: 1.5f).DesktopControls.Set(KeyCode.S, false);
        var position = Player.Instance.Transform.Position;
        yard.Game.Run(seconds: 2);
        Assert.Equal(0, Vector3.Distance(position, Player.Instance.Transform.Position), 0.05f);
        Assert.True(Player.Instance.RightHandDevice.IsHoldingDevice);
    }

    [Fact]
    public void Whoever_walks_off_after_a_long_way_to_her_keeps_his_arms_beside_him()
    {
        using var yard = new GoalYard();
        StandAt(9);
        yard.Wound(80);
        yard.Game.RunUntil(() => Cure.CurrentState == JoinHandCure.State.CureCall, seconds: 4).Press(KeyCode.F);
        yard.Game.RunUntil(() => Vector3.Distance(Player.Instance.Transform.Position, Partner.Transform.Position) < 1.5f, seconds: 4);
        yard.Wound(5);
        yard.Game.DesktopControls.Set(KeyCode.A, true);
        yard.Game.Run(seconds: 0.2f);
        var arm = Player.Instance.RightHandDevice._Shown!.Position - Player.Instance.FaceTransform!.Position;
        Assert.InRange(arm.Length(), 0, 0.7f);
    }

    [Theory]
    [InlineData(0.4f, false)]
    [InlineData(0.6f, true)]
    [InlineData(1.2f, false)]
    [InlineData(2.5f, false)]
    [InlineData(4.5f, false)]
    public void Whoever_walks_on_after_the_press_still_sees_her_face_and_the_joined_hands(float metresFromHer, bool isWallBehind)
    {
        using var yard = new GoalYard(build: kit =>
        {
            if (isWallBehind) kit.Wall(new(0, 0, 3 - metresFromHer - 0.6f), width: 8);
        });
        StandAt(metresFromHer);
        yard.Wound(60);
        yard.Game.RunUntil(() => GoalYard.IsIn("WaitJoinHand")).Press(KeyCode.F).DesktopControls.Set(KeyCode.W, true);
        yard.Game.RunUntil(() => Cure.IsCuring, seconds: 4).Run(seconds: 0.5f);
        for (var time = 0; time < 4; time++)
        {
            yard.Game.Run(seconds: 1);
            Assert.True(Cure.IsCuring);
            AssertInView(Partner.CurrentModelBinding.HeadTransform.Position);
            AssertInView(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Left)!.Position);
            AssertInView(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Right)!.Position);
        }

        static void AssertInView(Vector3 point)
        {
            const float MinMetres = 0.6f, HalfHeight = 0.62f;
            var seen = Player.Instance.FaceTransform!.PointToLocal(point);
            Assert.True(seen.Z > MinMetres && MathF.Abs(seen.Y) < HalfHeight * seen.Z, $"{seen}");
        }
    }

    /// <summary>He stands beside her front, or she has just been looking aside.</summary>
    [Theory]
    [InlineData(-45, 0)]
    [InlineData(45, 0)]
    [InlineData(0, -70)]
    [InlineData(0, 70)]
    public void The_joined_hands_hang_straight_between_them(float besideHer, float looksAside)
    {
        using var yard = new GoalYard();
        Player.Instance.WarpTo(Partner.Transform.Position + Maths.Polar(180 + besideHer, 1.05f), Quaternion.Identity);
        var sight = SceneObject.Create("Sight", o => o.Transform.Position = Partner.Transform.Position + Maths.Polar(180 + looksAside, 3));
        Partner.LookAtSystem.SetLookAt("Sight", sight.Transform, LookAtSystem.LayerName.Interest);
        yard.Game.Run(seconds: 2);
        yard.Wound(90);
        yard.Game.Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 4).Run(seconds: 0.5f);
        var (left, right) = (Seen(Const.LeftOrRight.Left), Seen(Const.LeftOrRight.Right));
        Assert.Equal(left.Z, right.Z, 0.06f);
        Assert.Equal(0, (left.X + right.X) / 2, 0.12f);

        static Vector3 Seen(Const.LeftOrRight hand) =>
            Player.Instance.FaceTransform!.PointToLocal(Partner.GetJoiningPlayerHand(hand)!.Position);
    }

    /// <summary>A ledge in front of her leaves no room there. If he stepped before her, she would turn to where there is some.</summary>
    [Theory]
    [InlineData(-16)]
    [InlineData(28)]
    public void She_does_not_turn_away_from_a_player_whose_hands_she_holds(float besideHer)
    {
        using var yard = new GoalYard();
        SceneObject.Create("Ledge", o => o.Add(new BoxCollider { Center = new(0.3f, 0.5f, 2.3f), Size = new(0.6f, 0.2f, 0.3f) }));
        Player.Instance.WarpTo(Partner.Transform.Position + Maths.Polar(180 + besideHer, 1.05f), Quaternion.Identity);
        yard.Wound(60);
        yard.Game.Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 4).RunUntil(() => !Cure.IsCuring, seconds: 15);
        Assert.True(yard.Game.Health.IsFullHealth);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(40)]
    public void Whoever_looks_round_as_she_takes_his_hands_can_do_so(float besideHer)
    {
        using var yard = new GoalYard();
        Player.Instance.WarpTo(Partner.Transform.Position + Maths.Polar(180 + besideHer, 1.3f), Quaternion.Identity);
        yard.Wound(60);
        yard.Game.Press(KeyCode.F).Run(seconds: 0.95f);
        Assert.False(Cure.IsCuring);
        for (var turned = 0f; turned < 90; turned += 1.5f)
        {
            yard.Game.DesktopControls.MoveMouse(new Vector2(1.5f / DesktopPlayer.MouseDegreesPerCount, 0));
            yard.Game.Step();
        }
        Assert.True(Cure.IsCuring);
        var toPartner = Partner.Transform.Position - Player.Instance.Transform.Position;
        Assert.Equal(90, MathUtils.SignedAngleY(toPartner, Player.Instance.FaceTransform!.Forward), 20f);
    }

    [Fact]
    public void A_hit_that_parts_them_does_not_move_the_player()
    {
        using var yard = new GoalYard();
        StartCure(yard, damage: 70, KeyCode.F);
        yard.Game.Run(seconds: 1);
        var position = Player.Instance.FaceTransform!.Position;
        yard.Wound(1);
        for (var i = 0; i < 120; i++)
        {
            yard.Game.Step();
            Assert.Equal(0, (Player.Instance.FaceTransform.Position - position).Flat().Length(), 0.1f);
        }
    }

    [Fact]
    public void With_a_wall_close_behind_him_the_view_does_not_shake()
    {
        using var yard = new GoalYard(build: kit => kit.Wall(new(0, 0, 1.35f), width: 8));
        StartCure(yard, damage: 60, KeyCode.F);
        yard.Game.Run(seconds: 0.5f);
        var position = Player.Instance.Transform.Position;
        for (var i = 0; i < 60; i++)
        {
            yard.Game.Step();
            Assert.Equal(0, Vector3.Distance(position, Player.Instance.Transform.Position), 0.01f);
        }
    }

    [Theory]
    [InlineData(0.85f)]
    [InlineData(-0.6f)]
    public void One_press_is_enough_while_she_still_flinches_or_turns_round(float metresFromHer)
    {
        using var yard = new GoalYard();
        StandAt(metresFromHer);
        yard.Wound(60);
        yard.Game.Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 5);
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(20, false)]
    public void Her_offer_stands_while_a_little_health_comes_back(int regenerated, bool stillOffers)
    {
        using var yard = new GoalYard();
        StandAt(2);
        yard.Wound(52);
        yard.Game.RunUntil(() => GoalYard.IsIn("WaitJoinHand")).Health.Cure(regenerated);
        StandAt(0.85f);
        yard.Game.Run(seconds: 2).Press(KeyCode.F).Run(seconds: 3);
        Assert.Equal(stillOffers, Cure.IsCuring || yard.Game.Health.IsFullHealth);
    }

    [Fact]
    public void A_pause_heals_nothing_and_letting_go_early_speeds_up_regeneration()
    {
        using var yard = new GoalYard();
        StartCure(yard, damage: 90, KeyCode.F);
        var health = yard.Game.Health;
        yard.Game.PauseFor(frames: 300).Run(seconds: 1.6f);
        Assert.True(Cure.IsCuring);
        var healed = 10 + Cure._CureHP;
        Assert.Equal(healed, health.CurrentHitPoint);

        health.SetRegenerationActive(true);
        yard.Game.Press(KeyCode.F).RunUntil(() => health.CurrentHitPoint > healed, seconds: 10);
        yard.Game.RunUntil(() => health.IsHealthy, seconds: 2.5f).RunUntil(Partner.IsIdle, seconds: 2);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(16 / 60f)]
    [InlineData(4)]
    public void A_menu_that_opens_while_they_join_hands_or_hold_them_only_puts_the_healing_off(float secondsAfterPress)
    {
        using var yard = new GoalYard();
        Player.Instance.SetPlayerOptionEnabled(true);
        StandAt(2);
        yard.Wound(80);
        yard.Game.RunUntil(() => GoalYard.IsIn("WaitJoinHand")).Press(KeyCode.F).Run(secondsAfterPress);
        // He may look elsewhere meanwhile.
        yard.Game.DesktopControls.MoveMouse(new Vector2(90 / DesktopPlayer.MouseDegreesPerCount, 0));
        yard.Game.Step().Press(KeyCode.Escape).Run(seconds: 1).Press(KeyCode.Escape);
        yard.Game.RunUntil(() => yard.Game.Health.IsFullHealth, seconds: 10 - secondsAfterPress);
    }

    [Fact]
    public void Taken_away_from_her_he_walks_back_to_be_healed()
    {
        using var yard = new GoalYard();
        StartCure(yard, damage: 90, KeyCode.F);
        StandAt(7);
        yard.Game.RunUntil(() => !Cure.IsCuring).RunUntil(() => Cure.IsCuring, seconds: 6);
    }

    [Fact]
    public void Her_call_is_taken_down_once_she_holds_the_hands()
    {
        using var yard = new GoalYard();
        yard.Game.The<KeyHint>().Enabled = false;
        StandAt(2.5f);
        yard.Wound(60);
        var subtitle = yard.Game.The<SubtitleObject>();
        yard.Game.RunUntil(() => subtitle.BaseSubtitleId?.StartsWith("VO_P0001_CureCall") == true, seconds: 5);
        var call = subtitle.CurrentText;
        yard.Game.Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 3).Run(seconds: 0.1f);
        Assert.DoesNotContain(call, yard.Game.Texts);
    }

    [Fact]
    public void She_does_not_call_for_the_hands_that_she_has_just_held()
    {
        using var yard = new GoalYard();
        StandAt(2.5f);
        yard.Wound(85);
        // Almost until she would call again.
        yard.Game.Run(seconds: 28).Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 3);
        var soundsBefore = yard.Game.Run(seconds: 2).Sounds.Count;
        yard.Game.Press(KeyCode.F).Run(seconds: 1);
        StandAt(2.5f);
        yard.Game.Run(seconds: 5);
        Assert.DoesNotContain(yard.Game.Sounds.Skip(soundsBefore), id => id.StartsWith("VO_P0001_CureCall"));
    }

    [Fact]
    public void A_hit_or_a_grab_of_the_fetters_breaks_the_cure_off_and_she_offers_again()
    {
        using var yard = new GoalYard();
        StartCure(yard, damage: 80, KeyCode.PadWest);
        yard.Wound(1);
        yard.Game.Press(KeyCode.A).Run(seconds: 1.5f);
        Assert.False(Partner.IsJoiningHand);
        Assert.Equal(JoinHandCure.State.Inactive, Cure.CurrentState);

        StandAt(3);
        yard.Bot.Wait(() => GoalYard.IsIn("WaitJoinHand"), 3);
        yard.Bot.PullIn("Fetters");
        yard.Bot.PutDown("Area1/Floor", ahead: -2);
        yard.Bot.GetCured();
    }

    [Fact]
    public void Her_arms_do_not_stay_outstretched_when_the_cure_is_switched_off_as_it_ends()
    {
        using var yard = new GoalYard();
        StartCure(yard, damage: 55, KeyCode.F);
        Assert.False(Partner.IsHoldingHand, "Joined hands don't strengthen the magnet");
        yard.Game.RunUntil(() => Cure.CurrentState == JoinHandCure.State.Inactive);
        Partner.SetEnableJoinCure(false);
        yard.Game.Run(seconds: 1);
        Assert.Equal(0, Partner.IK.FBBIK!.RightHand.PositionWeight);
    }

    [Fact]
    public void He_is_not_led_to_the_other_side_of_a_railing_that_she_faces()
    {
        using var yard = new GoalYard(build: kit => kit.Railing(new(-6, 0, 2.4f), new(6, 0, 2.4f)));
        StandAt(-4);
        yard.Wound(60);
        yard.Game.Run(seconds: 2.5f).Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 3);
    }

    [Fact]
    public void He_is_not_led_a_long_way_round_a_wall()
    {
        using var yard = new GoalYard(build: kit => kit.Wall(new(5, 0, 0), width: 38, yaw: 90));
        Partner.Teleport(new Vector3(6.5f, 0, 0), Quaternion.Identity);
        var place = new Vector3(3.5f, 0, 0);
        Player.Instance.WarpTo(place, Quaternion.Identity);
        yard.Wound(60);
        yard.Game.Press(KeyCode.F).Run(seconds: 3);
        Assert.Equal(0, Vector3.Distance(place, Player.Instance.Transform.Position), 0.1f);
    }

    /// <summary>
    /// The way to his place in front of her, straight or round her, leads over an abyss or close past a lantern or a target.
    /// </summary>
    [Theory]
    [InlineData("Ch2_Map1", -7.4f, 13.3f, 312, -8, 12.6f, -5.2f, 12.8f)]
    [InlineData("Ch2_Map3", -2.7f, 9.5f, 311, -3.1f, 8.7f, -1.3f, 10.2f)]
    [InlineData("Ch1_Map1", -7.5f, 41.5f, 17, -8.1f, 41, -8.2f, 44.3f)]
    [InlineData("Ch2_Map1", -4.5f, 2.2f, 224, -3.9f, 1.6f, -3.3f, 4.8f)]
    [InlineData("Ch3_Map2", 9.1f, 11.9f, 311, 9.4f, 11.1f, 11.7f, 11.2f)]
    [InlineData("Ch6_Map1", -4.5f, 4.8f, 15, -4.5f, 3.9f, -3.3f, 2.7f)]
    [InlineData("Ch6_Map1", 0.1f, 82.9f, 228, -1, 82.4f, 1.3f, 80.1f)]
    public void Near_an_edge_or_a_lantern_he_steps_up_to_her_on_the_ground(
        string map, float x, float z, float yaw, float fettersX, float fettersZ, float playerX, float playerZ)
    {
        using var game = GameDriver.Enter(map);
        game.UseDesktopControls();
        game.Health.SetRegenerationActive(false);
        game.Run(seconds: 2);
        Player.Instance.WarpTo(new(playerX, 0, playerZ), Quaternion.Identity);
        Partner.Teleport(new Vector3(x, 0, z), Maths.Euler(0, yaw, 0), new Vector3(fettersX, 0, fettersZ), Quaternion.Identity);
        game.Run(seconds: 1);
        game.Health.DamagePlayer(60, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);
        game.Run(seconds: 0.5f).Press(KeyCode.F);
        float farthest = 0, backAndForth = 0;
        var (eyes, lastStep) = (Player.Instance.FaceTransform!.Position, Vector3.Zero);
        game.RunUntil(() =>
        {
            var step = Player.Instance.FaceTransform.Position - eyes;
            if (Vector3.Dot(step, lastStep) < 0) backAndForth += step.Length();
            if (step != Vector3.Zero) lastStep = step;
            eyes += step;
            farthest = MathF.Max(farthest, (eyes - Player.Instance.Transform.Position).Flat().Length());
            return game.Health.IsFullHealth;
        }, seconds: 15);
        Assert.InRange(backAndForth, 0, 0.3f);
        Assert.InRange(farthest, 0, 0.6f);
    }

    [Fact]
    public void Where_an_event_forbids_walking_he_only_leans_towards_her()
    {
        const float MaxStepMetres = 0.1f;
        using var yard = new GoalYard();
        StandAt(-2.4f);
        Player.Instance.SetPlayerFunctionMask(HandRoom.Everything & ~HandDevice.Functions.Move);
        yard.Wound(60);
        yard.Game.Press(KeyCode.F);
        var eyes = Player.Instance.FaceTransform!.Position;
        for (var time = 0f; time < 5; time += Clock.Step)
        {
            var before = eyes;
            yard.Game.Step();
            eyes = Player.Instance.FaceTransform.Position;
            Assert.InRange(Vector3.Distance(before, eyes), 0, MaxStepMetres);
        }
        Assert.InRange(Vector3.Distance(Player.Instance.Transform.Position, eyes with { Y = 0 }), 0.5f, 1);
    }

    [Fact]
    public void On_the_way_to_her_he_stands_still_while_a_menu_is_open()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        game.UseDesktopControls();
        Player.Instance.SetPlayerFunctionMask(HandRoom.Everything);
        Player.Instance.WarpTo(Partner.Transform.Position - Vector3.UnitZ * 6, Quaternion.Identity);
        game.Health.DamagePlayer(80, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);
        game.Run(seconds: 0.3f).Press(KeyCode.F).Press(KeyCode.Escape);
        Assert.Equal(Player.HandType.MenuHand, Player.Instance.CurrentHandType);
        var eyes = Player.Instance.FaceTransform!.Position;
        game.Run(seconds: 0.9f);
        Assert.InRange(Vector3.Distance(eyes, Player.Instance.FaceTransform.Position), 0, 0.1f);
        game.Press(KeyCode.Escape).RunUntil(() => Cure.IsCuring, seconds: 8);
    }

    [Theory]
    [InlineData("let go", true)]
    [InlineData("hit", true)]
    [InlineData("torn apart", true)]
    [InlineData("complete", true)]
    [InlineData("cut-scene", false)]
    [InlineData("dead", false)]
    [InlineData("next map", false)]
    public void A_spirit_waits_in_view_during_the_cure_and_is_back_in_the_hand_or_in_its_charger(string end, bool isKept)
    {
        using var yard = new GoalYard(build: kit => kit.Charger(new(0, 0, 5), Spirit.SpiritType.Fire));
        yard.Game.UseDesktopControls();
        var charger = yard.Game.The<Charger>();
        var hand = Player.Instance.RightHandDevice;
        StandAt(-0.85f);
        yard.Game.LookAt(charger.Lv1Collider!.Bounds.Center);
        yard.Game.Press(KeyCode.MouseLeft).Run(seconds: 1);
        var spirit = hand.HoldSpirit!;
        yard.Wound(70);
        yard.Game.Press(KeyCode.F).RunUntil(() => Cure.IsCuring, seconds: 8).Run(seconds: 1.6f);
        var seenAt = Player.Instance.FaceTransform!.PointToLocal(spirit.Transform.Position);
        Assert.True(spirit.Object.Active && seenAt.Z > MathF.Abs(seenAt.X), end);

        switch (end)
        {
            case "let go": yard.Game.Press(KeyCode.F); break;
            case "hit": yard.Wound(1); break;
            case "torn apart": StandAt(6); break;
            case "complete": yard.Game.RunUntil(() => yard.Game.Health.IsFullHealth, seconds: 15); break;
            case "cut-scene": Player.Instance.SetEventMode(true); break;
            case "dead": yard.Game.Health.Kill(); break;
            default: Player.Instance.EnterMap(isIngame: true); break;
        }
        yard.Game.Press(KeyCode.A).Run(seconds: 6);
        Assert.Equal(isKept, hand.HoldSpirit == spirit);
        if (isKept) Assert.Equal(0, Vector3.Distance(spirit.Transform.Position, hand._ControlAction!._ChargePoint.Position), 0.05f);
        else Assert.Equal((true, false), (charger.IsEnabled, spirit.Object.Active));
    }
}
