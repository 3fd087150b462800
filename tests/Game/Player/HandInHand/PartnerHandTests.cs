namespace Tests;

/// <summary>The partner stands before the player and holds out her hands.</summary>
public sealed class PartnerHandTests : IDisposable
{
    readonly HandRoom _room = new();

    GameDriver Game => _room.Game;
    static Partner Partner => Partner.Instance;
    static Transform Hers => Partner.Transform.Find(Partner.LeftHandBone)!;
    static float Felt => VRInput.GetVibrationStrength(Const.LeftOrRight.Right);

    public void Dispose() => _room.Dispose();

    void Meet(Partner.Offer hands, float distance)
    {
        Partner.Teleport(new Vector3(0, 0, distance), Maths.Euler(0, 180, 0));
        SceneObject.Create("Lever", o => Gym.Wait(o, new OfferPartnerHands { Hands = hands }));
        Game.RightHand.Release(Button.Grip);
        Game.LeftHand.Release(Button.Grip);
        Game.Run(seconds: 1);
    }

    /// <summary>The right hand goes so far before hers.</summary>
    void Reach(float distance) => Game.RightHand.MoveTo(Hers.Position - Vector3.UnitZ * distance);

    [Fact]
    public void A_hand_is_taken_on_touch_kept_while_it_is_held_and_lost_when_pulled_away()
    {
        Meet(Partner.Offer.One, distance: 1);
        Reach(0.4f);
        Game.Run(seconds: 0.2f);
        Assert.Equal(0, Felt);

        // Closed too early, it takes hers when it gets there.
        Game.RightHand.Hold(Button.Grip);
        Game.Step(2);
        Assert.False(_room.Right.IsHoldingDevice || Player.Instance.IsHoldingHand());
        Reach(0.15f);
        Game.Step(2);
        Assert.True(Player.Instance.IsHoldingHand() && Partner.IsHoldingHand && Felt > 0);
        Game.Run(seconds: 0.5f);
        Assert.Equal(0, Vector3.Distance(Hers.Position, _room.Right.Transform.Position), 0.12f);
        Game.LeftHand.MoveTo(Hers.Position).Hold(Button.Grip);
        Game.Step(2);
        Assert.True(_room.Left.IsHoldingDevice);
        Game.LeftHand.Release(Button.Grip);

        Game.RightHand.Release(Button.Grip);
        Game.Step(2);
        Assert.False(Player.Instance.IsHoldingHand() || Partner.IsHoldingHand || Felt > 0);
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
    public void She_can_let_go_and_a_new_map_ends_it_without_a_trace()
    {
        Meet(Partner.Offer.One, distance: 1);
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
        Meet(Partner.Offer.Both, distance: 0.7f);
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

        Game.RightHand.MoveTo(Hers.Position).Hold(Button.Grip);
        Game.LeftHand.MoveTo(Partner.Transform.Find(Partner.RightHandBone)!.Position).Hold(Button.Grip);
        Game.Step(3);
        Assert.NotNull(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Left));
        Assert.NotNull(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Right));
    }

    [Fact]
    public void At_a_desk_one_key_lays_both_hands_in_hers_at_arms_length()
    {
        var desk = Game.SitDown();
        Meet(Partner.Offer.Both, distance: 0.9f);
        desk.Set(KeyCode.F, true);
        Game.Run(seconds: 1);
        Assert.NotNull(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Left));
        Assert.NotNull(Partner.GetJoiningPlayerHand(Const.LeftOrRight.Right));
    }

    [Fact]
    public void Hand_in_hand_she_walks_along_and_left_alone_she_returns_to_the_fetters()
    {
        SceneObject.Create("Mesh", o => o.Add<NavSurface>());
        var desk = Game.SitDown();
        Partner.EnterMap(isIngame: true);
        Meet(Partner.Offer.One, distance: 0.9f);
        Game.Press(KeyCode.F);
        Game.Run(seconds: 0.5f);
        desk.Set(KeyCode.W, true);
        Game.Run(seconds: 2);
        desk.MoveMouse(new Vector2(900, 0));
        Game.Run(seconds: 1);
        desk.Set(KeyCode.W, false);
        Game.Run(seconds: 0.5f);
        Assert.True(Player.Instance.IsHoldingHand() && Player.Instance.Transform.Position.X > 3);
        Assert.InRange(Vector3.Distance(Player.Instance.Transform.Position, Partner.Transform.Position), 0.5f, 1.2f);

        Game.Press(KeyCode.F);
        Partner.OfferedHands = Partner.Offer.None;
        Game.Run(seconds: 5);
        Assert.InRange(Vector3.Distance(Partner.Fetters!.Transform.Position, Partner.Transform.Position), 0.5f, 1.2f);
    }

    [Fact]
    public void She_dies_with_the_player_and_says_when_and_the_next_map_finds_her_standing()
    {
        Meet(Partner.Offer.One, distance: 1);
        var said = false;
        Partner.AddAnimEventListener("PlayerDeath", _ => said = true);
        Game.Health.Kill();
        Game.Run(seconds: 2.5f);
        Assert.True(said);
        Partner.EnterMap(isIngame: true);
        Game.Run(seconds: 0.5f);
        Assert.True(Partner.IsIdleMotion(acceptInTransition: true, onlyIdleState: true));
    }
}
