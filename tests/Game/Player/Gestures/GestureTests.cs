using static Game.PlayerHand;
using Result = Game.PlayerHeadGesture.Result;

namespace Tests;

public sealed class GestureTests : IDisposable
{
    readonly HandRoom _room = new();

    GameDriver Game => _room.Game;

    public void Dispose() => _room.Dispose();

    [Fact]
    public void Nods_and_shakes_count_only_while_looking_at_the_target()
    {
        var gesture = Player.Instance.HeadGesture!;
        var asker = SceneObject.Create("Asker", o => o.Transform.Position = new Vector3(0, 1.5f, 2));
        Game.Head.Nod();
        Assert.Equal(Result.None, gesture.GestureResult);

        gesture.SetLookAtTarget(asker.Transform);
        Game.Step();
        Assert.Equal(Result.Yes, After(() => Game.Head.Nod()));
        Assert.Equal(Result.None, After(() => Game.Run(seconds: 1.1f)));
        Assert.Equal(Result.No, After(() => Game.Head.Shake()));

        // Looking away discards a half-finished nod.
        Game.Run(seconds: 1.1f);
        Game.Head.Turn(pitch: 10).Step(2);
        Game.Head.Turn(yaw: 50).Step();
        Game.Head.Turn(yaw: -50, pitch: -10).Step(2);
        Assert.Equal(Result.None, After(() => Game.Head.Turn(pitch: 10).Step(2)));
        Assert.Equal(Result.Yes, After(() => Game.Head.Turn(pitch: 10).Step(2)));

        Result After(Action move)
        {
            move();
            return gesture.GestureResult;
        }
    }

    [Fact]
    public void The_waist_follows_the_head_after_a_long_look_aside()
    {
        var waist = Player.Instance.Waist!.Transform;
        Game.LeftHand.Release(Button.Grip);
        Game.Step(2);
        Assert.Equal(1.6f * 0.667f, waist.Position.Y, 3);

        Game.Head.Turn(yaw: 70).Run(seconds: 2.9f);
        Assert.Equal(14, waist.Rotation.Yaw(), 0.5f);
        Game.Run(seconds: 0.45f);
        Assert.Equal(70, waist.Rotation.Yaw(), 0.5f);

        // With both devices in hand the waist is not updated.
        Game.LeftHand.Hold(Button.Grip);
        Game.Step();
        Game.Head.MoveTo(new Vector3(0, 1.2f, 0)).Step(2);
        Assert.Equal(1.6f * 0.667f, waist.Position.Y, 3);
    }

    [Fact]
    public void The_finger_poses_follow_the_controller_input()
    {
        var hand = _room.Right._PlayerHand!;
        hand.OnTouchButton1(true);
        Expect(HandMode.HandDeviceAOrX, "");
        hand.OnPushButton2(true);
        hand.OnTouchButton2(true);
        Expect(HandMode.HandDeviceBOrY, "ButtonDown");
        hand.OnMoveStick(Vector2.UnitX);
        Expect(HandMode.HandDeviceStick, "");
        hand.OnMoveStick(Vector2.Zero);
        hand.OnPushButton2(false);
        Expect(HandMode.HandDeviceBOrY, "");
        hand.OnTouchButton2(false);
        Expect(HandMode.HandDeviceAOrX, "");

        hand.OnPushIndexTrigger(true);
        hand.OpenHand(true);
        Assert.Equal((1, 1), (hand.IndexFingerPose, hand.HandFingerPose));
        hand.OnTouchButton1(false);
        hand.OnTouchStick(true);
        Expect(HandMode.OpenHand, "");
        hand.SetVisible(false);
        hand.SetVisible(true);
        Expect(HandMode.OpenHand, "");
        hand.OpenHand(false);
        Expect(HandMode.HandDeviceStick, "");

        void Expect(HandMode mode, string on)
        {
            var seen = hand._Animator;
            Assert.Equal((int)mode, seen.GetInt("HandMode"));
            Assert.Equal(on, string.Concat(new[] { "ButtonDown", "ButtonUp" }.Where(name => seen.GetBool(name))));
        }
    }
}
