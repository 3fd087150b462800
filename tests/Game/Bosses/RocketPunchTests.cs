using static Game.BossGiantRocketPunch;

namespace Tests;

/// <summary>The fist starts 16 m in front of the partner, who stands 3 m to the right of the player.</summary>
public class RocketPunchTests
{
    static readonly FistLook Look = new(Palette.Paper, Palette.Red, Palette.Gold);
    static readonly Vector3 PartnerSpot = new(3, 0, 0);

    readonly List<ShieldWall> _walls = [];
    BossGiantRocketPunch _punch = null!;
    LaunchPad _pad = null!;

    [Fact]
    public void A_fist_that_reaches_the_partner_hurts_her_and_flies_home()
    {
        using var game = Open();
        var health = GameManager.Instance.GameHealth;
        var before = health.CurrentHitPoint;
        Shoot();
        game.RunUntil(() => _punch.State == PunchState.PartnerHitReturning, seconds: 4);
        Assert.Equal(before - 50, health.CurrentHitPoint, 1f);
        game.RunUntil(() => _punch.State == PunchState.HandConnecting, seconds: 5);
        Assert.True(_punch.BossConnectRocketPunch!.Active);
        Assert.False(_punch._PunchModel.Active);
    }

    [Fact]
    public void A_fist_that_misses_her_and_circles_is_called_back()
    {
        using var game = Open();
        Shoot();
        game.RunUntil(() => Vector3.Distance(_punch.Transform.Position, PartnerSpot) < 3);
        var aside = PartnerSpot + new Vector3(3, 0, 2);
        Partner.Instance.Teleport(aside, Quaternion.Identity, aside + Vector3.UnitX, Quaternion.Identity);
        game.RunUntil(() => _punch.State == PunchState.HandConnecting, seconds: 30);
        Assert.True(game.Health.IsFullHealth);
    }

    [Fact]
    public void Each_wall_halves_the_damage_and_the_last_drops_the_fist()
    {
        using var game = Open(walls: 3);
        Shoot();
        game.RunUntil(() => _punch.State == PunchState.Dropping, seconds: 4);
        game.Run(seconds: 2);
        Assert.Equal([50, 25, 12], _walls.Select(wall => 100 - wall.Get<StateMachine>()!.Var<float>("Strength").Value));
        Assert.True(_punch.Grabbable.IsEnabled);
        Assert.InRange(_punch.Transform.Position.Y, 0.3f, 1);
    }

    [Fact]
    public void A_fist_that_drops_on_the_player_does_not_bury_his_eyes()
    {
        using var game = Open(walls: 1);
        game.UseDesktopControls();
        game.Health.SetInvincibleMode(true);
        Battlefield.PutPlayerAt(PartnerSpot + new Vector3(0, 0, 10.2f));
        Shoot();
        game.RunUntil(() => _punch.Grabbable.IsEnabled, seconds: 4).Run(seconds: 2);
        var eyes = Player.Instance.FaceTransform!.Position;
        Assert.InRange(Vector3.Distance(_punch.PunchCollider.ClosestPoint(eyes), eyes), 0.45f, 2);
    }

    [Fact]
    public void A_dropped_fist_is_carried_to_the_pad_and_asks_to_return_if_it_misses()
    {
        using var game = Open(walls: 1);
        Shoot();
        game.RunUntil(() => _punch.Grabbable.IsEnabled, seconds: 4);
        Battlefield.PutPlayerAt(new(0, 0, 14), yaw: 180);
        game.Run(seconds: 1.5f);
        game.RightHand.Hold(Button.Grip).AimAt("RocketPunch");
        game.Run(seconds: 0.5f).RightHand.Hold(Button.Trigger);
        game.Run(seconds: 0.5f).RightHand.AimAt(_pad.Cradle.Object);
        game.RunUntil(() => _punch.State == PunchState.OnLaunchPad, seconds: 3);

        game.Expect("ロケットパンチがコリジョンをすり抜けた");
        _pad.Button.Activate();
        game.Run(seconds: 4.9f);
        Assert.False(_punch.ShouldReturn);
        game.RunUntil(() => _punch.ShouldReturn, seconds: 2);
        Assert.True(_punch.Transform.Position.Z > 60);
        _punch.ReturnRocketPunch(isHitPartner: false);
        game.RunUntil(() => _punch.State == PunchState.HandConnecting, seconds: 4.5f);
    }

    [Fact]
    public void A_fist_recalled_during_its_recoil_cannot_be_grabbed_and_flies_again()
    {
        using var game = Open(walls: 1);
        Shoot();
        game.RunUntil(() => _punch.State == PunchState.Dropping, seconds: 4);
        _punch.ReturnRocketPunch(isHitPartner: false);
        game.Run(seconds: 0.6f);
        Assert.False(_punch.Grabbable.IsEnabled);
        game.RunUntil(() => _punch.State == PunchState.HandConnecting, seconds: 3).Step(2);
        Shoot();
        game.RunUntil(() => _punch.State == PunchState.Dropping, seconds: 4);
        game.Step(2);
        Assert.False(_walls[0].IsStanding);
        game.RunUntil(() => _walls[0].IsStanding, seconds: 3.1f);
    }

    [Fact]
    public void A_summoned_fist_slides_out_of_its_portal_and_dissolves_after_its_return()
    {
        using var game = Open(isSummoned: true);
        var joint = _punch._RocketPunchJointTransform;
        _punch.SummonRocketPunch(2, "SE_BOSS_06_BOSS2_PUNCH_GENERATE");
        game.Run(seconds: 1.4f);
        Assert.Equal(joint.Position.Z + 4.5f, _punch.Transform.Position.Z, 0.01f);
        game.Run(seconds: 0.7f);
        Assert.Equal(joint.Position.Z, _punch.Transform.Position.Z, 0.01f);
        Shoot();
        game.RunUntil(() => _punch.State == PunchState.Hiding, seconds: 8);
        game.RunUntil(() => _punch.State == PunchState.HandConnecting, seconds: 3);
        Assert.False(_punch._SummonEffectAnimator!.Object.Active);
        Assert.True(_punch._HandRenderer.Enabled);
    }

    [Fact]
    public void A_ball_fired_from_a_pad_flies_straight_and_can_be_picked_up_again()
    {
        Grabbable ball = null!;
        using var game = Battlefield.Open(kit =>
        {
            _pad = kit.LaunchPad(new(0, 0, 3));
            ball = kit.Ball(new(0.2f, 2.5f, 3)).Get<Grabbable>()!;
            kit.ShieldWall(new(0, 0, 18), strength: 1);
        });
        game.RunUntil(() => _pad.Load == ball, seconds: 2);
        Assert.Equal((false, true), Signs());
        _pad.Button.Activate();
        game.RunUntil(() => ball.IsEnabled, seconds: 2);
        Assert.Equal((true, false), Signs());
        Assert.InRange(Vector3.Distance(ball.Transform.Position, new(0, 1.2f, 17.5f)), 0, 0.4f);
        Assert.True(ball.Rigidbody.UseGravity);

        (bool IsEmpty, bool IsLoaded) Signs() => (_pad.EmptySign.Active, _pad.LoadedSign.Active);
    }

    void Shoot() => _punch.ShootRocketPunch(homingRate: 80, moveSpeed: 8, damageAmount: 50, returnMoveSpeed: 10);

    GameDriver Open(int walls = 0, bool isSummoned = false) => Battlefield.Open(kit =>
    {
        kit.Root.Transform.Find("Aside")!.LocalPosition = PartnerSpot;
        var joint = kit.Put("Joint", PartnerSpot + new Vector3(0, 2, 16), yaw: 180 + RocketPunchModel.ForwardEuler.Y).Transform;
        _punch = isSummoned ? RocketPunchModel.BuildSummoned(kit, joint, joint, Look)
            : RocketPunchModel.BuildOnArm(kit, joint, joint, Look);
        _punch._MaxHitPoint = walls;
        for (var i = 0; i < walls; i++) _walls.Add(kit.ShieldWall(PartnerSpot + new Vector3(0, 0, 9 - 3 * i), 100, rebuildSeconds: 3));
        _punch._StopColliders.AddRange(_walls.Select(wall => wall.Collider));
        _pad = kit.PunchLaunchPad(new(-3, 0, 10), _punch, kit.Put("Target", new(-3, 4, 30)).Transform);
        _pad.Loaded += _ => _punch.PunchOnLaunchPad();
        _pad.Fired += _ => _punch.ShootPunchFromLaunchPad();
    });
}
