/*
 * Plays a whole scene from a simulated desk, where mouse and keys stand in for a headset, and
 * checks what arrives at the head, hands and controllers. Begin builds the tracked player and
 * SitDown returns the desk; the tests then give input, run game.Step and read the outcome from
 * scene objects, Devices and VRInput.
 */
namespace Tests;

public class DeskPlayerTests
{
    static GameDriver Begin() => GameDriver.Scene(scene => scene.Create("Player", player =>
    {
        // The player stands off the origin and turned by 90 degrees, so mixing up local and world
        // poses would make the hands miss their target.
        player.Transform.SetPose(new Vector3(3, 0, 5), Maths.Euler(0, 90, 0));
        player.Add<TrackedSpace>(s =>
        {
            s.Head = player.Child("Head").Transform;
            s.LeftHand = player.Child("Left").Transform;
            s.RightHand = player.Child("Right").Transform;
        });
    }));

    [Fact]
    public void Both_hands_point_at_what_the_player_looks_at_also_while_the_view_turns()
    {
        using var game = Begin();
        var desk = game.SitDown();
        game.Step(60);
        for (var i = 0; i < 30; i++)
        {
            desk.MoveMouse(new Vector2(40, 5));
            game.Step();
            var head = game.Object("Player/Head").Transform;
            var seen = head.Position + head.Forward * 30;
            foreach (var name in new[] { "Left", "Right" })
            {
                var hand = game.Object($"Player/{name}").Transform;
                Assert.True(Maths.Angle(hand.Forward, seen - hand.Position) < 0.2f);
            }
        }
        Assert.InRange(Devices.Head.Rotation.ToEuler().Y, 100, 120);
    }

    [Fact]
    public void Only_the_keys_for_yes_and_no_are_gestures()
    {
        using var game = Begin();
        var desk = game.SitDown();
        Assert.Equal(0, Travel(() => desk.MoveMouse(new Vector2(0, 200))).Length());

        desk.Set(KeyCode.Y, true);
        var nod = Travel();
        Assert.True(nod.X > 2 * 18 && nod.Y == 0);
        // Y is still down here, yet the next 60 steps may show no X travel, so the nod must have
        // ended by itself in the 60 steps before.
        desk.Set(KeyCode.N, true);
        var shake = Travel();
        Assert.True(shake.Y > 50 && shake.X == 0);

        Vector2 Travel(Action? each = null)
        {
            var (way, last) = (Vector2.Zero, Devices.HeadGesture);
            for (var i = 0; i < 60; i++)
            {
                each?.Invoke();
                game.Step();
                // Sums the path per axis instead of the net change: a swing from 0 to 18 and back
                // to 0 counts as 36.
                way += Vector2.Abs(Devices.HeadGesture - last);
                last = Devices.HeadGesture;
            }
            return way;
        }
    }

    [Fact]
    public void The_keys_reach_the_controllers_of_the_hands_they_are_for()
    {
        using var game = Begin();
        var desk = game.SitDown();
        desk.Set(KeyCode.W, true);
        desk.Set(KeyCode.Right, true);
        desk.Set(KeyCode.MouseRight, true);
        game.Step();
        Assert.Equal((Vector2.UnitY, Vector2.UnitX), (VRInput.GetThumbstickPos(Const.LeftOrRight.Left), VRInput.GetThumbstickPos(Const.LeftOrRight.Right)));
        Assert.True(VRInput.GetTriggerDown(Const.LeftOrRight.Left) && !VRInput.GetTrigger(Const.LeftOrRight.Right));
        Assert.True(VRInput.GetGrip(Const.LeftOrRight.Left) && VRInput.GetGrip(Const.LeftOrRight.Right));

        VRInput.MoveController = Const.LeftOrRight.Right;
        desk.Set(KeyCode.G, true);
        desk.TurnWheel(-1);
        game.Step();
        // W, still down, now drives the right stick; the exact match also shows that the Right
        // arrow, down as well, no longer adds its X there.
        Assert.Equal(Vector2.UnitY, VRInput.GetThumbstickPos(Const.LeftOrRight.Right));
        Assert.True(VRInput.GetGripUp(Const.LeftOrRight.Left) && VRInput.GetButtonOne(Const.LeftOrRight.Right));
        // Nothing turns the wheel back, so the button press it caused has to lapse by itself
        // within these steps.
        game.Step(10);
        Assert.False(VRInput.GetButtonOne(Const.LeftOrRight.Right));
    }
}
