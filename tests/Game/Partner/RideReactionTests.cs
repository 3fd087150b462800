namespace Tests;

/// <summary>What the partner does and says when a ride gets rough.</summary>
public sealed class RideReactionTests
{
    static Partner Partner => Partner.Instance;
    static Fetters Fetters => Partner.Fetters;
    static bool IsStaggering => IsIn("fettersStagger");

    static bool IsIn(string state) => Partner.IsNamedMotion(Animator.Hash(state), acceptInTransition: true);
    static bool HasSaid(PartnerYard yard, GroupId? voice) => yard.Game.Sounds.Any((voice!.GetIds() ?? [voice.Get()!]).Contains);

    static PartnerCommandMount ShakeOff(PartnerYard yard)
    {
        var command = (PartnerCommandMount)Fetters.RequestMountCommand("Boss", acceptPhysics: false, null, null)!.FirstCommand!;
        yard.Game.Run(seconds: 2);
        command.RequestShakeDown(AnimatorParameter.Trigger("FettersRestraintDamage"));
        yard.Game.Run(seconds: 0.5f);
        Assert.False(Fetters.IsMountedPartner);
        return command;
    }

    [Fact]
    public void A_jerk_makes_her_stagger_and_she_settles_when_the_fetters_are_held_still()
    {
        using var yard = new PartnerYard();
        yard.PickUp();
        yard.AimAt(new Vector3(0, 2, 4));
        yard.Game.Run(seconds: 2).RunUntil(() => IsIn("fettersIdle"), seconds: 3);
        yard.AimAt(new Vector3(4, 2, -2));
        yard.Game.RunUntil(() => IsStaggering, seconds: 1).Run(seconds: 3);
        for (var frame = 0; frame < 150; frame++, yard.Game.Step()) Assert.False(IsStaggering);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void She_talks_about_a_long_high_ride_and_screams_when_thrown_unless_that_is_masked(bool mayReact)
    {
        using var yard = new PartnerYard();
        if (!mayReact) Partner.RemoveFlavorMask(Partner.FlavorMask.FettersReaction);
        yard.PickUp();
        for (var time = 0f; time < 12; time += Clock.Step, yard.Game.Step()) yard.AimAt(new Vector3(MathF.Sin(time) * 0.5f, 6, 2));
        Assert.Equal(mayReact, HasSaid(yard, Partner._FettersMoveFlavorVoice));

        yard.Game.RunUntil(() => !Partner.VocalizationController.IsPlaying());
        Partner._StaggerScreamThreshold = float.MaxValue;
        yard.AimAt(new Vector3(4, 2, -2));
        yard.Game.RunUntil(() => Fetters.Rigidbody.Velocity.Length() > Partner._ScreamOnThrowSpeedThreshold + 1, seconds: 1);
        yard.Release();
        Assert.Equal(mayReact, HasSaid(yard, Partner._FettersThrowVoice));
    }

    [Fact]
    public void The_boss_that_shook_her_off_can_seat_her_again_and_release_her()
    {
        using var yard = new PartnerYard();
        var command = ShakeOff(yard);
        Fetters.RequestMountCommand("Boss", acceptPhysics: false, null, null);
        yard.Game.RunUntil(() => Fetters.IsMountedPartner && IsIn("fettersIdle"), seconds: 3);
        command.RequestDismount();
        yard.WaitUntilAtEase();
    }

    [Fact]
    public void Killed_while_she_is_shaken_off_she_dies_only_once()
    {
        using var yard = new PartnerYard();
        ShakeOff(yard);
        yard.Game.Health.Kill();
        yard.Game.RunUntil(() => IsIn("death"), seconds: 1);
        for (var frame = 0; frame < 30; frame++, yard.Game.Step()) Assert.False(Partner.Animator.InTransition());
    }

    [Fact]
    public void Whatever_bosses_and_the_dark_ball_have_done_to_her_one_carry_sets_her_on_her_feet()
    {
        using var yard = new PartnerYard();
        var random = new Random(3);
        PartnerCommandMount? mount = null;
        for (var round = 0; round < RunLength.Of(brief: 40, full: 400); round++)
        {
            for (var i = 0; i < 5; i++, yard.Game.Step(random.Next(1, 80))) Disturb();
            yard.Release();
            Partner.KidnappingSystem.CancelKidnapping(resetPartner: false);
            yard.Game.Run(seconds: 5);
            Player.Instance.WarpTo(Fetters.Transform.Position.Flat() - Vector3.UnitZ * 4, Quaternion.Identity);
            yard.PickUp();
            yard.Release();
            yard.WaitUntilAtEase();
            TeleportHome();
            Player.Instance.WarpTo(Vector3.Zero, Quaternion.Identity);
            yard.Game.Step(5);
        }

        static void TeleportHome() => Partner.Teleport(new Vector3(0, 0, 5), Maths.Euler(0, 180, 0));

        void Disturb()
        {
            switch (random.Next(9))
            {
                case 0 or 1:
                    var chain = Fetters.RequestMountCommand("Boss", acceptPhysics: random.Next(2) == 0, null, null);
                    mount = chain?.Commands[^1] as PartnerCommandMount ?? mount;
                    break;
                case 2: mount?.RequestShakeDown(AnimatorParameter.Trigger("FettersRestraintDamage")); break;
                case 3: mount?.RequestDismount(); break;
                case 4: Partner.KidnappingSystem.RequestKidnapping(null, null, enableKidnappedFlavor: false); break;
                case 5:
                    yard.Game.RightHand.AimAt(Fetters.Object);
                    yard.Game.Step(2).RightHand.Hold(Button.Trigger);
                    break;
                case 6: yard.Release(); break;
                case 7: Fetters.EnablePhysicsEffect(null); break;
                default: TeleportHome(); break;
            }
        }
    }
}
