namespace Tests;

/// <summary>The dark ball that comes for the partner.</summary>
public sealed class KidnappingTests
{
    static Partner Partner => Partner.Instance;
    static KidnappingSystem Kidnapping => Partner.KidnappingSystem;
    static bool IsPulled => Partner.AI.CurrentCommand is PartnerCommandAbsorption && Partner.Fetters.IsMountedPartner;

    [Fact]
    public void Left_alone_she_is_swallowed_and_every_touch_restarts_the_countdown()
    {
        using var yard = new PartnerYard();
        Kidnapping._KidnappingTimeThreshold = 10;
        Kidnapping.ForceResetKidnappingEvent(enabled: true, lockEnabled: false);
        yard.Game.Run(seconds: 9);
        yard.PickUp();
        yard.Game.Run(seconds: 11);
        yard.Release();
        yard.Game.Run(seconds: 9.5f);
        Assert.False(Kidnapping.IsKidnapping);

        yard.Game.RunUntil(() => IsPulled, seconds: 4).RunUntil(() => !yard.Game.Health.IsAlive(), seconds: 25);
        Assert.True(Partner.HideMeshes);
        yard.Game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 15);
    }

    [Fact]
    public void A_player_whose_devices_are_down_is_told_to_take_them_up_before_he_can_pull_her_free()
    {
        using var yard = new PartnerYard(kit => kit.Ambush(default, new Vector3(4), kit.Flag(new(5, 0, 0))));
        yard.Game.UseDesktopControls();
        yard.Game.Press(KeyCode.G).RunUntil(() => IsPulled);
        foreach (var hint in (string[])["Take up your devices: G", "Grab the fetters: Left click"])
        {
            // Asking for her hand instead doesn't hide the advice.
            yard.Game.Press(KeyCode.F).Run(seconds: 1);
            Assert.Contains(yard.Game.Texts, text => text.StartsWith(hint));
            yard.Game.Press(KeyCode.G);
        }
    }

    [Fact]
    public void A_mark_points_to_her_until_the_player_has_seen_that_she_is_being_taken()
    {
        using var yard = new PartnerYard(kit => kit.Ambush(default, new Vector3(4)));
        var marker = yard.Game.The<PartnerMarker>();
        yard.Game.Head.Turn(yaw: 150);
        yard.Game.RunUntil(() => IsPulled).Run(seconds: 1);
        Assert.True(marker.IsUp);
        yard.Game.Head.Turn(yaw: -150);
        yard.Game.Step(2);
        Assert.False(marker.IsUp);
    }

    [Fact]
    public void She_asks_a_player_who_keeps_carrying_her_to_set_her_down_and_then_the_ball_comes()
    {
        const string Line = "Your hand must be tired. Set me down for a while.";
        using var yard = new PartnerYard(kit => kit.Ambush(new(0, 0, 30), new Vector3(4)));
        yard.PickUp();
        yard.Game.Machine("Ambush").Send(Kit.Activate);
        yard.Game.Run(seconds: 5);
        Assert.DoesNotContain(Line, yard.Game.Texts);
        yard.Game.RunUntil(() => yard.Game.Texts.Contains(Line), seconds: 5);
        yard.Release();
        yard.Game.RunUntil(() => IsPulled, seconds: 8);
    }

    [Theory]
    [InlineData("mouse", true)]
    [InlineData("stick", true)]
    [InlineData("pull key", true)]
    [InlineData("backing off", true)]
    [InlineData("only holding on", false)]
    public void A_small_turn_or_a_pull_frees_her_within_seconds(string move, bool frees)
    {
        using var yard = new PartnerYard(kit => kit.Ambush(default, new Vector3(4), kit.Flag(new(5, 0, 0))));
        var game = yard.Game;
        var desk = game.UseDesktopControls();
        game.RunUntil(() => IsPulled).Run(seconds: 1);
        Assert.InRange(Vector3.Distance(Kidnapping._KidnappingBeamEnd.Position, Partner.Fetters.Transform.Position), 0, 0.1f);
        Assert.Contains(game.Texts, text => text.StartsWith("Grab the fetters: Left click"));
        LookAtFetters(seconds: 0.3f);
        desk.Set(KeyCode.MouseLeft, true);
        LookAtFetters(seconds: 0.2f);

        desk.Set(KeyCode.E, move == "pull key");
        desk.Set(KeyCode.S, move == "backing off");
        if (move == "mouse") desk.MoveMouse(new Vector2(-250, 0));
        desk.Set(PadAxis.RightX, move == "stick" ? 0.7f : 0);
        game.Run(seconds: 0.3f);
        desk.Set(PadAxis.RightX, 0);
        if (move is "mouse" or "stick") game.Run(seconds: 3.2f);
        else LookAtFetters(seconds: 3.2f);
        Assert.Equal(frees, !IsPulled);
        if (!frees) return;

        Assert.Equal("Rescued", game.Machine("Ambush").ActiveState);
        Assert.True(Partner.Fetters.Grabbable.IsBeingGrabbed);
        desk.ReleaseAll();
        yard.WaitUntilAtEase();
        Assert.False(Kidnapping.IsKidnapping);

        void LookAtFetters(float seconds)
        {
            for (var left = seconds; left > 0; left -= Clock.Step)
            {
                desk.MoveMouse(Player.Instance.FaceTransform!.AnglesTo(Partner.Fetters.Rigidbody.Get<Collider>()!.Bounds.Center) * 5);
                game.Step();
            }
        }
    }

    [Fact]
    public void A_click_near_the_moving_fetters_catches_them()
    {
        using var yard = new PartnerYard(kit => kit.Ambush(default, new Vector3(4), kit.Flag(new(5, 0, 0))));
        yard.Game.UseDesktopControls();
        yard.Game.RunUntil(() => IsPulled).Run(seconds: 1);
        var eyes = Player.Instance.FaceTransform!;
        var fetters = Partner.Fetters.Transform.Position;
        yard.Game.LookAt(fetters + eyes.Right * Vector3.Distance(fetters, eyes.Position) * 0.12f);
        yard.Game.Press(KeyCode.MouseLeft, frames: 5);
        Assert.Contains("SE_PLY_MAGNET_START", yard.Game.Sounds);
    }

    [Fact]
    public void Fetters_grabbed_during_the_warning_save_her_and_the_countdown_runs_on()
    {
        using var yard = new PartnerYard();
        Kidnapping.ForceResetKidnappingEvent(enabled: true, lockEnabled: false);
        var rescues = 0;
        Assert.True(Kidnapping.RequestKidnapping(() => rescues++, null, enableKidnappedFlavor: false));
        Assert.False(Kidnapping.RequestKidnapping(null, null, enableKidnappedFlavor: false));
        yard.PickUp();
        yard.Game.RunUntil(() => !Kidnapping.IsKidnapping, seconds: 3);
        yard.Release();
        Assert.True(rescues == 1 && Kidnapping.EnableKidnappingTimer);
    }

    [Theory]
    [InlineData("locked")]
    [InlineData("held off")]
    [InlineData("behind a wall")]
    public void The_countdown_spares_a_partner_whom_the_player_could_not_save(string why)
    {
        SceneObject wall = null!;
        using var yard = new PartnerYard(kit => wall = kit.Wall(new(0, 0, 2.5f), width: 6, height: 3));
        wall.SetActive(why == "behind a wall");
        Kidnapping._KidnappingTimeThreshold = 10;
        Kidnapping.ForceResetKidnappingEvent(enabled: true, lockEnabled: false);
        yard.Game.Run(seconds: 9);
        var hold = why == "locked" ? Partner.Fetters.HoldPointing(yard) : why == "held off" ? Kidnapping.Hold(yard) : null;
        yard.Game.Run(seconds: 12);
        Assert.False(Kidnapping.IsKidnapping);

        hold?.Dispose();
        wall.SetActive(false);
        // Fetters that could not be grabbed have not been neglected.
        yard.Game.Run(seconds: 2);
        Assert.Equal(why != "locked", Kidnapping.IsKidnapping);
        yard.Game.RunUntil(() => Kidnapping.IsKidnapping, seconds: 9);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(2)]
    [InlineData(5)]
    public void A_story_scene_ends_a_kidnapping_which_counts_as_a_rescue(float seconds)
    {
        StoryScene scene = null!;
        using var yard = new PartnerYard(kit => scene = StoryScene.OnCue(kit.Put("Scene", default), s => s.Wait(8)));
        var outcome = "";
        Kidnapping.RequestKidnapping(() => outcome += "rescued", () => outcome += "lost", enableKidnappedFlavor: true);
        yard.Game.Run(seconds);
        scene.Spot.StartEvent(restart: false);
        Assert.Equal("rescued", outcome);
        yard.WaitUntilAtEase(seconds: 8);
        Assert.True(scene.Spot.IsRunning && !Kidnapping.IsKidnapping);
        yard.Game.RunUntil(() => !scene.Spot.IsRunning);
        yard.PickUp();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Called_off_during_the_warning_while_she_is_carried_it_leaves_nothing_behind(bool resetsPartner)
    {
        using var yard = new PartnerYard();
        yard.PickUp();
        Kidnapping.RequestKidnapping(null, null, enableKidnappedFlavor: false);
        yard.Game.Run(seconds: 0.5f);
        Kidnapping.CancelKidnapping(resetsPartner);
        yard.Game.Run(seconds: 1);
        yard.Release();
        yard.WaitUntilAtEase();
    }

    [Fact]
    public void Pauses_repeat_nothing_and_a_kidnapping_that_is_called_off_sets_her_down()
    {
        using var yard = new PartnerYard();
        Kidnapping.RequestKidnapping(null, null, enableKidnappedFlavor: false);
        for (var frame = 0; frame < 300; frame++) yard.Game.PauseFor(frames: 2).Step();
        Assert.True(IsPulled && Partner.Transform.Position.Y > 0.5f);
        foreach (var sound in new[] { "SE_BLACKHOLE_START", "SE_BLACKHOLE_ABSORB", "VO_P0001_KidnapStart", Fetters.OnFettersFromIdleSE })
            Assert.Single(yard.Game.Sounds, s => s.StartsWith(sound));

        Kidnapping.CancelKidnapping(resetPartner: false);
        yard.WaitUntilAtEase();
        yard.PickUp();
        yard.Release();
        yard.WaitUntilAtEase();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void The_ball_leaves_when_a_boss_takes_her_out_of_it(float secondsAfterAbsorption)
    {
        using var yard = new PartnerYard();
        var rescues = 0;
        Kidnapping.RequestKidnapping(() => rescues++, null, enableKidnappedFlavor: false);
        yard.Game.RunUntil(() => Kidnapping.IsDeath, seconds: 25).Run(secondsAfterAbsorption);
        var grab = Partner.Fetters.RequestMountCommand("Boss", acceptPhysics: true, lookAtTarget: null, onMounted: null);
        yard.Game.RunUntil(() => !Kidnapping.IsKidnapping, seconds: 3);
        Assert.Equal(1, rescues);
        ((PartnerCommandMount)grab!.FirstCommand!).RequestDismount();
        yard.WaitUntilAtEase();
        yard.PickUp();
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(3, true)]
    [InlineData(60, false)]
    public void The_ball_appears_beyond_her_where_there_is_room(float wallWidth, bool isPlaced)
    {
        using var yard = new PartnerYard(kit =>
        {
            if (wallWidth > 0) kit.Wall(new(0, 0, 8), wallWidth, height: 12);
            if (isPlaced) return;
            foreach (var side in Kit.Sides) kit.Wall(new(side * 2.5f, 0, 5), width: 8, height: 12, yaw: 90);
        });
        Assert.Equal(isPlaced, Kidnapping.RequestKidnapping(null, null, enableKidnappedFlavor: false));
        if (!isPlaced) return;
        var offset = Kidnapping.Transform.Position - Partner.Transform.Position;
        Assert.Equal(10, offset.Flat().Length(), 0.01f);
        Assert.Equal(wallWidth > 0, MathF.Abs(offset.X) > 4);
    }
}
