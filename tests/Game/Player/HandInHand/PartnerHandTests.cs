namespace Tests;

/// <summary>The partner stands in front of the player and offers her hands.</summary>
public sealed class PartnerHandTests : IDisposable
{
    // The animator states in which she offers her hands.
    const string OneHand = "holdHandLoop", BothHands = "cureLoop";

    readonly HandRoom _room = new();

    GameDriver Game => _room.Game;
    static Partner Partner => Partner.Instance;
    static Transform PartnerHand => Partner.Transform.Find(Partner.LeftHandBone)!;
    static float Vibration => VRInput.GetVibrationStrength(Const.LeftOrRight.Right);

    public void Dispose() => _room.Dispose();

    void Meet(string offer, float distance)
    {
        Partner.Teleport(new Vector3(0, 0, distance), Maths.Euler(0, 180, 0));
        Partner.Animator.SetBool("HoldHand", true);
        Partner.Animator.Play(offer);
        Game.RightHand.Release(Button.Grip);
        Game.LeftHand.Release(Button.Grip);
        Game.Run(seconds: 1);
    }

    /// <summary>Moves the right hand to this distance from hers.</summary>
    void Reach(float distance) => Game.RightHand.MoveTo(PartnerHand.Position - Vector3.UnitZ * distance);

    [Fact]
    public void A_hand_is_taken_on_touch_kept_while_it_is_held_and_lost_when_pulled_away()
    {
        Meet(OneHand, distance: 1);
        Reach(0.4f);
        Game.Run(seconds: 0.2f);
        Assert.Equal(0, Vibration);

        // A grip closed too early takes her hand on arrival.
        Game.RightHand.Hold(Button.Grip);
        Game.Step(2);
        Assert.False(_room.Right.IsHoldingDevice || Player.Instance.IsHoldingHand());
        Reach(0.15f);
        Game.Step(2);
        Assert.True(Player.Instance.IsHoldingHand() && Partner.IsHoldingHand && Vibration > 0);
        Game.Run(seconds: 0.5f);
        Game.LeftHand.MoveTo(PartnerHand.Position).Hold(Button.Grip);
        Game.Step(2);
        Assert.True(_room.Left.IsHoldingDevice);
        Game.LeftHand.Release(Button.Grip);

        Game.RightHand.Release(Button.Grip);
        Game.Step(2);
        Assert.False(Player.Instance.IsHoldingHand() || Partner.IsHoldingHand || Vibration > 0);
        Game.RightHand.Hold(Button.Grip);
        Game.Step(10);
        Assert.False(Partner.IsHoldingHand);
        Game.Step(5);
        Assert.True(Partner.IsHoldingHand);

        Game.RightHand.MoveTo(new Vector3(0.3f, 1.3f, -0.8f));
        Game.Step(3);
        Assert.False(Partner.IsHoldingHand);
    }

    [Fact]
    public void The_hold_ends_cleanly_when_the_partner_lets_go_or_a_map_is_entered()
    {
        Meet(OneHand, distance: 1);
        Take();
        Partner.HoldingPlayerHand = null;
        Game.Step(2);
        Assert.False(Player.Instance.IsHoldingHand());

        Game.RightHand.Release(Button.Grip);
        Game.Run(seconds: 1);
        Take();
        Player.Instance.EnterMap(isIngame: true);
        Assert.False(Partner.IsHoldingHand);
        Assert.Equal(HandRoom.Everything, _room.Right.EffectiveFunctionMask);
        Game.Step();
        Assert.Equal(Vector3.Zero, _room.Right._PlayerHand!.Transform.LocalPosition);

        void Take()
        {
            Reach(0.1f);
            Game.Step(2);
            Game.RightHand.Hold(Button.Grip);
            Game.Run(seconds: 0.3f);
            Assert.True(Player.Instance.IsHoldingHand());
        }
    }

    [Fact]
    public void For_the_cure_both_stand_still_and_face_each_other()
    {
        Meet(BothHands, distance: 0.7f);
        var join = _room.Left._JoinHandAction!;
        join._UseRootPosition = true;
        Game.Head.Turn(yaw: 70).Step();
        Partner.Transform.Position = new Vector3(0, 0, 0.45f);
        Assert.False(join.CanJoinHand());
        Game.Head.Turn(yaw: -70);
        Partner.Transform.Rotation = Maths.Euler(0, 100, 0);
        Game.Step();
        Assert.False(join.CanJoinHand());
        Partner.Transform.Rotation = Maths.Euler(0, 180, 0);
        Assert.True(join.CanJoinHand());
        Game.Step(2);

        Game.RightHand.MoveTo(PartnerHand.Position).Hold(Button.Grip);
        Game.LeftHand.MoveTo(Partner.Transform.Find(Partner.RightHandBone)!.Position).Hold(Button.Grip);
        Game.Step(3);
        Assert.NotNull(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Left));
        Assert.NotNull(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Right));
    }

    [Fact]
    public void At_a_desk_one_key_lays_both_hands_in_hers_at_arms_length()
    {
        var desk = Game.UseDesktopControls();
        Meet(BothHands, distance: 0.9f);
        desk.Set(KeyCode.F, true);
        Game.Run(seconds: 1);
        Assert.NotNull(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Left));
        Assert.NotNull(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Right));
    }

    [Theory]
    [InlineData(1.5f, 180, 0)]
    [InlineData(1.5f, 20, 0)]
    [InlineData(3, 180, 0)]
    [InlineData(0.9f, 180, 100)]
    public void At_a_desk_her_hands_are_taken_from_wherever_she_offers_them(float distance, float partnerYaw, float playerYaw)
    {
        SceneObject.Create("Mesh", o => o.Add<NavSurface>());
        _room.PutCharger(Spirit.SpiritType.Fire, x: 0);
        Player.Instance.MoveByCamera!.SetEnabled(true);
        var desk = Game.UseDesktopControls();
        Game.Run(seconds: 0.5f);
        desk.MoveMouse(new Vector2(0, 45));
        Game.Run(seconds: 0.5f).Press(KeyCode.MouseLeft).Run(seconds: 1);
        Assert.NotNull(_room.Right.HoldSpirit);

        Partner.Teleport(new Vector3(0, 0, distance), Maths.Euler(0, partnerYaw, 0));
        Partner.Animator.Play(BothHands);
        desk.MoveMouse(new Vector2(playerYaw / DesktopPlayer.MouseDegreesPerCount, 0));
        Game.Run(seconds: 1).Press(KeyCode.F).Run(seconds: 0.5f);
        // A nervous second press doesn't take them back.
        Game.Press(KeyCode.F).Run(seconds: 3.5f);
        Assert.True(AreBothJoined);

        // The turn keys turn the head, not the body.
        desk.Set(KeyCode.Right, true);
        Game.Run(seconds: 1);
        Assert.True(AreBothJoined);
        Assert.InRange(Player.Instance.FaceTransform!.PointToLocal(_room.Right.HoldSpirit!.Transform.Position).X, 0.4f, 0.6f);
        Assert.DoesNotContain(Game.Texts, static text => text.Contains("shoot"));
        Game.Press(KeyCode.F).Run(seconds: 0.5f);
        Assert.False(Partner.IsJoiningHand);
        Game.Run(seconds: 1).Press(KeyCode.MouseLeft).Run(seconds: 0.1f);
        Assert.Equal(1, _room.Game.All<Spirit>().Count(spirit => spirit.IsShooting));
    }

    [Fact]
    public void A_refused_hand_is_no_longer_called_refused_once_it_can_be_taken()
    {
        Game.UseDesktopControls();
        Partner.Teleport(new Vector3(0, 0, 12), Maths.Euler(0, 180, 0));
        Game.Press(KeyCode.F);
        Partner.Animator.Play(BothHands);
        Game.Run(seconds: 0.5f);
        var player = Assert.IsType<DesktopPlayer>(Devices.Source);
        Assert.True(player.IsHandRefused);

        Partner.Teleport(new Vector3(0, 0, 1), Maths.Euler(0, 180, 0));
        Game.Run(seconds: 0.5f);
        Assert.False(player.IsHandRefused);
    }

    [Theory]
    [InlineData(0.8f, true)]
    [InlineData(2, false)]
    public void A_key_press_just_before_she_offers_her_hands_takes_them(float secondsEarly, bool isTaken)
    {
        Game.UseDesktopControls();
        Partner.Teleport(new Vector3(0, 0, 1), Maths.Euler(0, 180, 0));
        Game.Press(KeyCode.F);
        Game.Run(secondsEarly);
        Partner.Animator.Play(BothHands);
        Game.Run(seconds: 1.5f);
        Assert.Equal(isTaken, AreBothJoined);
    }

    static bool AreBothJoined =>
        Partner.GetJoiningPlayerHand(Const.LeftOrRight.Left) != null && Partner.GetJoiningPlayerHand(Const.LeftOrRight.Right) != null;

    [Fact]
    public void The_partner_raises_the_death_event_and_is_idle_in_the_next_map()
    {
        Partner.EnterMap(isIngame: true);
        var eventRaised = false;
        Partner.AddAnimEventListener("PlayerDeath", _ => eventRaised = true);
        Game.Health.Kill();
        Game.Run(seconds: 2.5f);
        Assert.True(eventRaised);
        Partner.EnterMap(isIngame: true);
        Game.Run(seconds: 0.5f);
        Assert.True(Partner.IsIdleMotion(acceptInTransition: true, onlyIdleState: true));
    }
}
