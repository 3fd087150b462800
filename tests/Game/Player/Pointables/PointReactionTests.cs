using static Game.PointReactionSettings;
using static Game.Spirit;

namespace Tests;

public sealed class PointReactionTests : IDisposable
{
    readonly HandRoom _room = new();

    public void Dispose() => _room.Dispose();

    static float Amplitude(Hand hand) => Devices.Hand(hand).Amplitude;

    Pointable PutLamp(Action<Pointable>? set = null) => _room.Put<Pointable>(3, x: 0, set: p =>
    {
        p._EmissionAnimator = p.Object.Add(new Animator { Controller = new AnimatorController("Lamp").Ints("PointEmissionState") });
        p._WeakReactionCondition._NoSpirit = true;
        p._WeakReactionSettings = new()
        {
            _Emission = EmissionLevel.Weak,
            _Vibration = VibrationType.WeakContinuous,
            _SEId = "SE_PLY_POINT_GUN_GIMMICK",
        };
        set?.Invoke(p);
    });

    static int Glow(Pointable it) => it._EmissionAnimator!.GetInt("PointEmissionState");

    [Fact]
    public void A_pointable_vibrates_each_hand_and_glows_while_any_points_at_it()
    {
        var lamp = PutLamp();
        lamp.Transform.LocalScale = new Vector3(3, 1, 1);
        _room.Game.Step(3);
        Assert.Equal((2, 1), (lamp.PointingCount, Glow(lamp)));
        Assert.Equal((0.25f, 0.25f), (Amplitude(Hand.Left), Amplitude(Hand.Right)));

        _room.Game.LeftHand.MoveTo(new Vector3(-0.3f, 1.3f, 0.3f), Maths.Euler(-60, 0, 0));
        _room.Game.Step(3);
        Assert.Equal((1, 1, 0, 0.25f), (lamp.PointingCount, Glow(lamp), Amplitude(Hand.Left), Amplitude(Hand.Right)));

        lamp.IsEnabled = false;
        Assert.Equal(0, Glow(lamp));
        _room.Game.Step(2);
        Assert.Equal(0, Amplitude(Hand.Right));
    }

    [Fact]
    public void Destroying_the_target_stops_the_vibration()
    {
        var lamp = PutLamp(p => p.Transform.LocalScale = new Vector3(3, 1, 1));
        _room.Game.Step(3);
        lamp.Object.Destroy();
        _room.Game.Step(2);
        Assert.Equal((0, 0), (Amplitude(Hand.Left), Amplitude(Hand.Right)));
    }

    [Fact]
    public void State_machines_enable_a_pointable_and_wait_for_it_to_be_disabled()
    {
        var lamp = PutLamp(p => p._IsEnabled = false);
        lamp.Object.Add<StateMachine>(m =>
        {
            m.State("Dark", new SetPointableEnabled { Enable = true }).Then("Lit");
            m.State("Lit", new PointableEnableStatusChanged { ToDisabledEvent = "OUT" }).On("OUT", "Out");
            m.State("Out");
        });
        _room.Game.Step(3);
        Assert.True(lamp.IsEnabled);
        lamp.IsEnabled = false;
        _room.Game.Step();
        Assert.Equal("Out", lamp.Get<StateMachine>()!.ActiveState);
    }

    [Theory]
    [InlineData(SpiritType.Fire, false, true)]
    [InlineData(SpiritType.Fire, true, false)]
    [InlineData(SpiritType.Wind, false, false)]
    [InlineData(SpiritType.Wind, true, true)]
    [InlineData(SpiritType.Earth, false, false)]
    public void A_weak_spot_reacts_strongly_to_the_spirits_that_damage_it(SpiritType element, bool isLevelUp, bool hurts)
    {
        var spot = _room.Put<WeaknessPointable>(8, set: p => p.SetWeakness(SpiritTypeFlags.Fire, SpiritTypeFlags.Wind));
        Assert.Same(spot._WeakReactionSettings, spot.GetPointReaction(_room.Right));

        _room.PutCharger(element, x: 0.3f);
        _room.Game.RightHand.Press(Button.Trigger);
        _room.Right.HoldSpirit!.IsLevelUp = isLevelUp;
        Assert.Same(hurts ? spot._StrongReactionSettings : spot._WeakReactionSettings, spot.GetPointReaction(_room.Right));
    }
}
