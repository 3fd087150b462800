using static Tests.PartnerYard;

namespace Tests;

/// <summary>The partner on her feet: walking, turning, being hurt and changing costume.</summary>
public sealed class PartnerTests
{
    static Partner Partner => Partner.Instance;
    static float DegreesToPlayer =>
        Maths.Angle(Partner.Transform.Forward, (Player.Instance.Transform.Position - Partner.Transform.Position).Flat());

    [Fact]
    public void Her_steps_sound_like_the_floor_even_if_her_chain_lies_between_her_feet()
    {
        using var game = Battlefield.Open(static _ => { });
        var body = Partner.IK.FBBIK!;
        SceneObject.Create("Link", o =>
        {
            o.Layer = Layers.IndexOf("Chain");
            o.Transform.Position = (body.LeftFoot.Bone.Position + body.RightFoot.Bone.Position) / 2;
            o.Add(new SphereCollider { Radius = 0.04f });
        });
        Partner.CurrentModelBinding.Footstep!.PlayFootstepByEvent(Footstep.LeftFootstepEventName);
        Assert.StartsWith("SE_PTN_FOOTSTEP_STONE", game.Step().Sounds[^1]);
    }

    [Fact]
    public void She_walks_round_a_wall_to_a_spot_and_stops_at_once_when_she_is_picked_up()
    {
        using var yard = new PartnerYard(kit => kit.Wall(new(2, 0, 5), width: 2, height: 2, yaw: 90));
        var spot = SceneObject.Create("Spot", o => o.Transform.SetPose(new Vector3(4, 0, 5), Maths.Euler(0, -150, 0))).Transform;
        var walk = Walk();
        yard.Game.RunUntil(walk.IsEnded, seconds: 20);
        Assert.True(walk.IsSucceeded() && Partner.IsObstacleEnabled());
        Assert.Equal(0, Vector3.Distance(spot.Position, Partner.Transform.Position), 0.1f);
        Assert.Equal(0, Maths.Angle(spot.Forward, Partner.Transform.Forward), 5f);

        spot.Position = new Vector3(4, 0, 12);
        walk = Walk();
        walk.CanCancel = true;
        yard.Game.Run(seconds: 1.5f);
        yard.PickUp();
        Assert.True(walk.IsEnded() && !walk.IsSucceeded());
        yard.Release();
        yard.WaitUntilAtEase();

        PartnerCommand Walk() => Partner.AI.PushChain("Walk", new PartnerCommandGeneric
        {
            MoveTarget = spot,
            TurnTarget = spot,
            TurnType = PartnerCommandGeneric.ActionTurnType.LocatorFit,
            IsHighPrecisionMode = true,
        })!.FirstCommand!;
    }

    [Fact]
    public void She_turns_to_a_player_behind_her_only_once_every_ban_has_been_lifted()
    {
        using var yard = new PartnerYard();
        Partner.SetTurnToPlayerEnabled(false);
        Partner.SetTurnToPlayerEnabled(false);
        Partner.SetTurnToPlayerEnabled(true);
        Player.Instance.WarpTo(new Vector3(1, 0, 9), Quaternion.Identity);
        yard.Game.Run(seconds: 3);
        Assert.True(DegreesToPlayer > 150);
        Assert.Same(Player.Instance.LookTransform, Partner.LookAtSystem.CurrentLookAtTarget);

        Partner.SetTurnToPlayerEnabled(true);
        yard.Game.RunUntil(() => DegreesToPlayer < 20 && IsAtEase, seconds: 5);
    }

    [Theory]
    [InlineData(10, HealthSystem.DamageSource.Mob, "damageLow_fromHealthy", "VO_P0001_DamageLow", "idle")]
    [InlineData(40, HealthSystem.DamageSource.Boss, "damageHeavy_fromHealthy", "VO_P0001_DamageBoss", "idle")]
    [InlineData(80, HealthSystem.DamageSource.Mob, "damageFatal", "VO_P0001_DamageWounded", "idleHeavyWound")]
    public void A_hit_makes_her_reel_and_cry_out(int damage, HealthSystem.DamageSource source, string state, string voice, string after)
    {
        using var yard = new PartnerYard();
        Partner.SetEnableJoinCure(false);
        Partner.DamagePartner(damage, source);
        yard.Game.RunUntil(() => Partner.IsNamedMotion(Animator.Hash(state), acceptInTransition: true), seconds: 0.5f);
        yard.WaitUntilAtEase();
        Assert.Single(yard.Game.Sounds, s => s.StartsWith(voice));
        Assert.True(Partner.IsNamedMotion(Animator.Hash(after), acceptInTransition: true));
    }

    [Fact]
    public void She_speaks_up_after_thirty_seconds_in_which_the_player_does_nothing()
    {
        using var yard = new PartnerYard();
        yard.Game.Run(seconds: 20).LeftHand.Push(1, 0);
        yard.Game.Run(seconds: 0.2f).LeftHand.Push(0, 0);
        yard.Game.Run(seconds: 28);
        Assert.DoesNotContain(yard.Game.Sounds, s => s.StartsWith("VO_P0001_Idle"));
        yard.Game.Run(seconds: 4);
        Assert.Single(yard.Game.Sounds, s => s.StartsWith("VO_P0001_Idle"));
    }

    [Theory]
    [InlineData(1.5f, true)]
    [InlineData(3, false)]
    public void Her_clothes_rustle_when_she_moves_near_the_player(float metres, bool isHeard)
    {
        using var yard = new PartnerYard();
        Player.Instance.WarpTo(Partner.Transform.Position + Vector3.UnitX * metres, Quaternion.Identity);
        yard.Game.Run(seconds: 5);
        var before = Rustles();
        yard.Game.Run(seconds: 2);
        Assert.Equal(before, Rustles());

        Partner.DamagePartner(40, HealthSystem.DamageSource.Mob);
        yard.Game.Run(seconds: 1);
        Assert.InRange(Rustles() - before, isHeard ? 1 : 0, isHeard ? 4 : 0);

        int Rustles() => yard.Game.Sounds.Count(id => id.StartsWith("SE_PTN_CLOTHES", StringComparison.Ordinal));
    }

    [Fact]
    public void Every_costume_keeps_her_wounds_and_lost_parts_and_can_ride()
    {
        using var yard = new PartnerYard();
        const PartnerModelBinding.RecoverParts.PartsKindFlag Lost = PartnerModelBinding.RecoverParts.PartsKindFlag.Eye;
        Partner.InitializeRecoverPartsToDeprived(Lost);
        Partner.DamagePartner(60, HealthSystem.DamageSource.Mob);
        foreach (var costume in new[] { Const.CostumeType.BlackPriestess, Const.CostumeType.ModernGirl, Const.CostumeType.Default })
        {
            Partner.SetCostume((int)costume, keepMasks: false);
            Partner.SetEnableJoinCure(false);
            Assert.Equal((costume, Lost), (Partner.Costume, Partner.CurrentModelBinding.DeprivedPartsCache));
            Assert.Equal(1, Partner.Animator.GetInt(PartnerAnimator.Wound));
            yard.PickUp();
            yard.Release();
            yard.WaitUntilAtEase();
            Assert.Single(Partner.Object.GetAll<PartnerModelBinding>(inactive: false));
        }
    }

    [Fact]
    public void After_any_mix_of_grabs_hits_spirits_and_talks_ten_quiet_seconds_leave_her_idle()
    {
        using var yard = new PartnerYard(kit => kit.Charger(new(-3, 0, 3), Spirit.SpiritType.Fire));
        var game = yard.Game;
        var random = new Random(2);
        for (var round = 0; round < RunLength.Of(brief: 4, full: 60); round++)
        {
            for (var end = Clock.Now + 30; Clock.Now < end; game.Step(random.Next(1, 60))) Disturb();
            yard.Release();
            game.Health.Recover();
            game.Run(seconds: 10);
            // She may just be turning to the player.
            yard.WaitUntilAtEase(seconds: 3);
        }

        void Disturb()
        {
            switch (random.Next(8))
            {
                case 0 or 1:
                    game.RightHand.AimAt(Partner.Fetters.Object);
                    game.Step(2).RightHand.Hold(Button.Trigger);
                    break;
                case 2 or 3:
                    yard.Release();
                    break;
                case 4:
                    if (game.Health.CurrentHitPoint < 40) game.Health.Recover();
                    if (random.Next(2) == 0) Partner.DamagePartner(random.Next(5, 30), HealthSystem.DamageSource.Mob);
                    else Player.Instance.DamagePlayer(random.Next(5, 30), HealthSystem.DamageSource.Mob);
                    break;
                case 5:
                    game.LeftHand.AimAt("Charger");
                    game.Step(3).LeftHand.Press(Button.Trigger).AimAt(Partner.Object);
                    game.Step(10).LeftHand.Press(Button.Trigger);
                    break;
                case 6:
                    PartnerLines.SayInBackground("VO_P0001_GongCourt", PartnerLines.Advice(ScreenText.Always));
                    break;
                default:
                    var around = Maths.Euler(0, random.Next(360), 0).Forward();
                    if (!Player.Instance.IsGrabbing(null))
                        Player.Instance.WarpTo(Partner.Transform.Position.Flat() + around * 3.5f, Maths.LookRotation(-around));
                    break;
            }
        }
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_fixed_turn_is_one_quarter_turn_and_reports_only_to_its_last_caller(int direction)
    {
        using var yard = new PartnerYard();
        Partner.SetTurnToPlayerEnabled(false);
        var before = Partner.Transform.Forward;
        var calls = new List<string>();
        Partner.FixedTurn(direction, () => calls.Add("first"));
        Partner.FixedTurn(direction, () => calls.Add("second"));
        yard.Game.Run(seconds: 4);
        Assert.Equal(["second"], calls);
        Assert.Equal(90 * direction, MathUtils.SignedAngleY(before, Partner.Transform.Forward), 10f);
    }

    [Fact]
    public void Actions_and_clips_find_her_object_without_a_direct_reference()
    {
        using var yard = new PartnerYard();
        var partner = new FindObject { _ReferenceResolverType = ReferenceResolver.Type.Partner };
        var owner = new FindTransform { _ResolveType = FsmReferenceAction.Type.FsmOwnerOrTarget };
        var stage = SceneObject.Create("Stage", o => o.Add<StateMachine>(m => m.State("Run", partner, owner)));
        yard.Game.Step(2);
        Assert.Equal((Partner.Object, stage.Transform), (partner.Found, owner.Found));
        Assert.Same(Partner.Object, new PlayableSceneObjectResolver().GetReference(stage.Add<Director>()));
    }

    sealed class FindObject : FsmGameObjectAction
    {
        public SceneObject? Found;

        public override void Enter() => Found = GetReference();
    }

    sealed class FindTransform : FsmTransformAction
    {
        public Transform? Found;

        public override void Enter() => Found = GetReference();
    }
}
