using static Game.PlayerHand;
using Result = Game.PlayerHeadGesture.Result;

namespace Tests;

public sealed class GestureTests : IDisposable
{
    readonly HandRoom _room = new();

    GameDriver Game => _room.Game;

    public void Dispose() => _room.Dispose();

    [Fact]
    public void The_head_says_yes_and_no_only_to_somebody_whom_the_player_looks_at()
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

        // Half a nod counts no more once the player has looked aside.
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
    public void The_belt_turns_after_the_head_when_that_stays_aside_for_a_while()
    {
        var waist = Player.Instance.Waist!.Transform;
        Game.LeftHand.Release(Button.Grip);
        Game.Step(2);
        Assert.Equal(1.6f * 0.667f, waist.Position.Y, 3);

        Game.Head.Turn(yaw: 70).Run(seconds: 2.9f);
        Assert.Equal(14, waist.Rotation.Yaw(), 0.5f);
        Game.Run(seconds: 0.45f);
        Assert.Equal(70, waist.Rotation.Yaw(), 0.5f);

        // With both devices in hand nothing hangs there, and it rests.
        Game.LeftHand.Hold(Button.Grip);
        Game.Step();
        Game.Head.MoveTo(new Vector3(0, 1.2f, 0)).Step(2);
        Assert.Equal(1.6f * 0.667f, waist.Position.Y, 3);
    }

    [Fact]
    public void The_fingers_do_what_the_players_do()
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
