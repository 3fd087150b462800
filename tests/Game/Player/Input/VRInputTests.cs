using static Game.VRManager;

namespace Tests;

public class VRInputTests
{
    [Fact]
    public void Holding_a_trigger_skips_only_when_it_was_pressed_after_skipping_was_allowed()
    {
        using var game = GameDriver.Scene(_ => { });
        VRInput.SetEventSkipEnabled(false);
        game.RightHand.Hold(Button.Trigger);
        Assert.False(HeldAfter(seconds: 1, out _));

        VRInput.SetEventSkipEnabled(true);
        Assert.False(HeldAfter(seconds: 1, out _));

        game.LeftHand.Hold(Button.Trigger);
        Assert.True(HeldAfter(seconds: 1, out var time));
        Assert.Equal(1 - Clock.Step, time, 3);

        VRInput.CancelDelayedEventSkip();
        Assert.False(HeldAfter(seconds: 0.5f, out _));

        bool HeldAfter(float seconds, out float time)
        {
            var held = false;
            time = 0;
            for (var left = seconds; left > 1e-4f; left -= Clock.Step)
            {
                game.Step();
                held = VRInput.GetDelayedEventSkip(out time);
            }
            return held;
        }
    }

    [Fact]
    public void Vibration_stops_unless_it_is_requested_again()
    {
        using var game = GameDriver.Scene(_ => { });
        VRInput.Vibrate(Const.LeftOrRight.Left, 0, 0.1f, 0.6f);
        game.Run(seconds: 1.9f);
        Assert.Equal(0.6f, Devices.Hand(Hand.Left).Amplitude);
        game.Run(seconds: 0.2f);
        Assert.Equal(0, Devices.Hand(Hand.Left).Amplitude);
    }

    [Theory]
    [InlineData(Const.Platform.Quest, HMDType.Index, ControllerType.Knuckles, null)]
    [InlineData(Const.Platform.SteamVR, HMDType.Index, ControllerType.Knuckles, "Grab-Index")]
    [InlineData(Const.Platform.SteamVR, HMDType.Holographic, ControllerType.HPMotion, null)]
    [InlineData(Const.Platform.SteamVR, HMDType.Holographic, ControllerType.Holographic, "Grab-Holographic")]
    [InlineData(Const.Platform.PSVR, HMDType.PSVR2, ControllerType.DualShock4, "Grab-DualShock4")]
    [InlineData(Const.Platform.PSVR, HMDType.PSVR, ControllerType.Move, "Grab-Move")]
    [InlineData(Const.Platform.Viveport, HMDType.Viveport, ControllerType.FocusPlus, "Grab-Holographic")]
    [InlineData(Const.Platform.Viveport, HMDType.Cosmos, ControllerType.Cosmos, null)]
    public void Each_headset_has_its_own_instructions(
        Const.Platform platform, HMDType headset, ControllerType controller, string? expected) =>
        Assert.Equal(expected, VRInput.GetOverrideInstructionCaptionId("Grab", platform, headset, controller));
}
