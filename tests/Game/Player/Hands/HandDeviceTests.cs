using static Game.HandDevice;

namespace Tests;

public sealed class HandDeviceTests : IDisposable
{
    readonly HandRoom _room = new();

    HandDevice Hand => _room.Right;
    static Controller Controller => Devices.Hand(Engine.Hand.Right);

    public void Dispose() => _room.Dispose();

    [Fact]
    public void The_effective_function_mask_combines_request_overrides_and_locks()
    {
        Hand.SetFunctionMask(Functions.Spirit | Functions.Move | Functions.HoldDevice);
        Hand.OverrideFunctionMask(FunctionMaskOverrideType.EventSpot, Functions.Magnet | Functions.Turn);
        Assert.Equal(Functions.Magnet | Functions.Turn, Hand.EffectiveFunctionMask);
        Hand.OverrideFunctionMask(FunctionMaskOverrideType.Menu, Functions.Turn | Functions.Move);
        Assert.Equal(Functions.Turn, Hand.EffectiveFunctionMask);

        Hand.RevertFunctionMask(FunctionMaskOverrideType.Menu);
        Hand.RevertFunctionMask(FunctionMaskOverrideType.EventSpot);
        Assert.Equal(Functions.Spirit | Functions.Move | Functions.HoldDevice, Hand.EffectiveFunctionMask);

        Hand.SetLockingFunctionMask(Functions.Spirit | Functions.Magnet);
        Hand.SetFunctionMask(Functions.Magnet | Functions.Turn);
        Assert.Equal(Functions.Spirit | Functions.Turn, Hand.EffectiveFunctionMask);

        Hand.RevertFunctionMask(FunctionMaskOverrideType.EventSpot);
        Assert.Equal(Functions.Spirit | Functions.Turn, Hand.EffectiveFunctionMask);
        Assert.Contains(_room.Game.Log, l => l.Text.Contains("EventSpot のFunctionMask が既に無効"));

        Hand.Reset();
        Assert.Equal(HandRoom.Everything, Hand.EffectiveFunctionMask);
    }

    [Fact]
    public void Holding_hands_during_an_event_preserves_the_requested_mask()
    {
        var allowed = Functions.Spirit | Functions.HoldHand | Functions.HoldDevice;
        Hand.SetFunctionMask(allowed);
        Hand.OverrideFunctionMask(FunctionMaskOverrideType.EventSpot, Functions.HoldHand | Functions.HoldDevice);
        Hand.SetHoldingPartnerHand(true);
        Assert.Equal(Functions.HoldHand, Hand.EffectiveFunctionMask);
        Hand.RevertFunctionMask(FunctionMaskOverrideType.EventSpot);
        Hand.SetHoldingPartnerHand(false);
        Assert.Equal(allowed, Hand.EffectiveFunctionMask);

        Hand.SetHoldingPartnerHand(true);
        Hand.SetFunctionMask(0);
        Hand.SetHoldingPartnerHand(false);
        Assert.Equal(default, Hand.EffectiveFunctionMask);
    }

    [Fact]
    public void The_grip_holds_the_device_and_its_attached_UI()
    {
        var events = new List<bool>();
        Hand.OnHoldDeviceStateChanged += (_, held) => events.Add(held);
        Assert.True(Hand.IsHoldingDevice);

        _room.Game.LeftHand.Release(Button.Grip);
        _room.Game.RightHand.Release(Button.Grip);
        _room.Game.Step();
        var gauge = _room.Left._HPGauge!.Transform;
        Assert.True(gauge.IsSelfOrDescendantOf(Player.Instance._Waist!.Transform));
        Assert.False(Hand.IsHoldingDevice);
        Assert.Contains("SE_PLY_DEVICE_PUTDOWN", _room.Game.Sounds);
        _room.Game.RightHand.Press(Button.Trigger);
        Assert.DoesNotContain("SE_PLY_DEVICE_TRIGGER", _room.Game.Sounds);

        Hand.SetLockCanHoldDeviceState(HandDeviceAction.CanHoldDeviceState.NoHold, true);
        _room.Game.RightHand.Hold(Button.Grip);
        _room.Game.Step();
        Assert.False(Hand.IsHoldingDevice);
        _room.Game.RightHand.Release(Button.Grip);
        _room.Game.Step();
        _room.Game.RightHand.Hold(Button.Grip);
        _room.Game.Step();
        Assert.True(Hand.IsHoldingDevice);
        Assert.Equal([false, true], events);
        _room.Game.LeftHand.Hold(Button.Grip);
        _room.Game.Step();
        Assert.True(gauge.IsSelfOrDescendantOf(_room.Left.Transform));
    }

    [Fact]
    public void Device_glove_and_cuff_are_visible_only_while_nothing_hides_them()
    {
        var body = Hand._Model!.Object.GetInChildren<ModelRenderer>()!;
        Hand.SetHandType(false);
        Hand.SetHandType(false);
        Hand.SetVRControlsVisible(false);
        Hand.SetHandType(true);
        Assert.True(body.ForcedOff);
        Assert.All(Hand._PlayerHand!.Object.GetAll<Renderer>(), part => Assert.True(part.ForcedOff, part.Name));
        Hand.SetVRControlsVisible(true);
        Assert.False(body.ForcedOff);
    }

    [Fact]
    public void A_vibration_starts_with_its_impulse_and_ends_after_its_duration()
    {
        Hand.SetVibrationStrengthMultiplier(0.5f);
        Hand.Vibrate(new VibrationSetting(0.1f, 0.4f, 0.5f, Delay: 0.1f, ImpulseTime: 0.2f, ImpulseAmplitude: 1), VibrateType.Ingame);
        Assert.Equal([(0, 0.1f), (0.5f, 0.2f), (0.2f, 0.5f), (0, 0.2f)], Pulses(seconds: 1));

        Hand.Vibrate(new VibrationSetting(0.1f, 0.4f), VibrateType.Ingame);
        Assert.Equal([(0.2f, 5)], Pulses(seconds: 5));
        Hand.Vibrate(default, VibrateType.Ingame);
        Assert.Equal(0, Controller.Amplitude);
    }

    [Theory]
    [InlineData(VibrateType.Ingame, 0)]
    [InlineData(VibrateType.Outgame, 1)]
    public void Pausing_suspends_only_in_game_vibrations(VibrateType type, float paused)
    {
        Hand.Vibrate(new VibrationSetting(0.1f, 1), type);
        _room.Pause(true);
        _room.Game.Step(2);
        Assert.Equal(paused, Controller.Amplitude);
        _room.Pause(false);
        _room.Game.Step(2);
        Assert.Equal(1, Controller.Amplitude);
    }

    /// <summary>Records the controller's vibration as runs of equal strength, with durations rounded to 0.1 s.</summary>
    List<(float Strength, float Seconds)> Pulses(float seconds)
    {
        var pulses = new List<(float Strength, int Frames)>();
        for (var i = 0; i < seconds * 60; i++)
        {
            _room.Game.Step();
            if (pulses.Count == 0 || pulses[^1].Strength != Controller.Amplitude) pulses.Add((Controller.Amplitude, 0));
            pulses[^1] = (Controller.Amplitude, pulses[^1].Frames + 1);
        }
        return [.. pulses.Select(p => (p.Strength, MathF.Round(p.Frames / 6f) / 10))];
    }
}
