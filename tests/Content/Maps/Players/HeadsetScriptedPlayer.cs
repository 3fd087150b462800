/*
 * Poses the head and both controllers directly, so aiming needs no feedback loop. Look sets the
 * head and returns the free hands to their place before the body; Aim calls it first and then
 * points the working hand. That hand is the right one until it holds the partner's, then the left.
 * Grips stay closed in between, and only grasping or letting go opens them.
 */
namespace Tests;

/// <summary>Plays with a tracked headset and two controllers.</summary>
sealed class HeadsetScriptedPlayer : ScriptedPlayer
{
    const float CarryingDegreesPerSecond = 150;

    static readonly Pose LoweredLeftHand = new(new Vector3(-0.3f, 0.8f, 0), Maths.Euler(85, 0, 0));

    /// <summary>An empty object for aiming at a bare position.</summary>
    readonly SceneObject _aim = SceneObject.Create("Aim");

    public HeadsetScriptedPlayer(GameDriver game) : base(game)
    {
        // The player outlives a change of map, and a later AimHeld still needs this object.
        Scenes.KeepAcrossLoads(_aim);
        game.RightHand.Release(Button.Trigger).Hold(Button.Grip);
        game.LeftHand.Hold(Button.Grip);
    }

    DriverHand Hand => Player.IsHoldingHand() ? Game.LeftHand : Game.RightHand;

    /// <summary>Turns the head and keeps both hands in front of the body.</summary>
    protected override void Look(Vector3 direction)
    {
        // Subtracting two converted points leaves a pure direction in tracking space, without the
        // offset between the spaces.
        var rotation = Maths.LookRotation(Devices.ToTrackingSpace(Body.Position + direction) - Devices.ToTrackingSpace(Body.Position));
        if (Held != null)
        {
            // The lower bound prevents a division by zero once the head has arrived.
            var degreesLeft = MathF.Max(Maths.Angle(Devices.Head.Rotation, rotation), 0.1f);
            // Limits the turn while carrying: with 30 degrees left and a step of 0.02 seconds, 3
            // degrees are allowed, a fraction of 0.1.
            rotation = Maths.Slerp(Devices.Head.Rotation, rotation, CarryingDegreesPerSecond * Clock.Step / degreesLeft);
        }
        // Only the yaw is kept, so looking up or down does not swing the hands.
        var heading = Maths.Euler(0, rotation.Yaw(), 0);
        Game.Head.MoveTo(Devices.Head.Position, rotation);
        foreach (var (hand, side) in new[] { (Game.LeftHand, -1), (Game.RightHand, 1) })
        {
            // Moving this hand would pull it out of the partner's.
            if (hand == Game.RightHand && Player.IsHoldingHand()) continue;
            var position = heading.Rotate(new Vector3(side * 0.25f, 1.25f, 0.35f));
            hand.MoveTo(position, Held != null && hand == Hand ? heading * Maths.Euler(-12, 0, 0) : null);
        }
    }

    protected override void Walk(bool isWalking) => Game.LeftHand.Push(0, isWalking ? 1 : 0);

    protected override void Aim(SceneObject target)
    {
        // Has to precede AimAt, because Look moves the hands and would undo the aiming.
        Look((target.Transform.Position - Body.Position).Flat());
        Hand.AimAt(target);
        // The first hand on a button has priority, so keep the idle one off the panel.
        if (Player.CurrentHandType == Player.HandType.MenuHand) Game.LeftHand.MoveTo(LoweredLeftHand.Position, LoweredLeftHand.Rotation);
    }

    protected override void AimHeld(Vector3 position)
    {
        _aim.Transform.Position = position;
        Aim(_aim);
    }

    protected override void SetLeftHand(SceneObject target, bool isPulled)
    {
        Game.LeftHand.AimAt(target);
        if (isPulled) Game.LeftHand.Hold(Button.Trigger);
        else Game.LeftHand.Release(Button.Trigger);
    }

    protected override void Hold(Button button) => Hand.Hold(button);
    protected override void Release(Button button) => Hand.Release(button);

    protected override void GraspPartnerHand()
    {
        // Each side is tried in turn, and one that she does not offer is left alone.
        foreach (var (hand, side) in new[] { (Game.RightHand, Const.LeftOrRight.Right), (Game.LeftHand, Const.LeftOrRight.Left) })
        {
            if (Partner.Instance.GetOfferedHand(side) is not { } offered) continue;
            // A grasp needs a fresh closing of the grip, which is otherwise held all the time.
            hand.Release(Button.Grip);
            Wait(0.5f);
            var rotation = Devices.Head.Rotation;
            // Subtracting the turned palm offset brings the palm, not the controller's origin, to
            // her hand.
            hand.MoveTo(Devices.ToTrackingSpace(offered.Position) - rotation.Rotate(DesktopPlayer.PalmOffset), rotation);
            Wait(0.1f);
            hand.Hold(Button.Grip);
        }
    }

    public override void LetGoOfHand()
    {
        Game.RightHand.Release(Button.Grip);
        // With something held the left hand stays closed and in place, or it would drop what it
        // carries.
        if (Held == null) Game.LeftHand.Release(Button.Grip);
        Wait(0.3f);
        // Close the hands at the hips, well away from hers.
        Game.RightHand.MoveTo(Devices.Head.Position with { Y = 0.7f });
        if (Held == null) Game.LeftHand.MoveTo(Devices.Head.Position with { Y = 0.7f });
        Wait(0.1f);
        Game.RightHand.Hold(Button.Grip);
        Game.LeftHand.Hold(Button.Grip);
        Wait(0.5f);
        // Brings the hands back from the hips to their usual place.
        Look(Player.FaceTransform!.Forward.Flat());
    }
}
