/*
 * Carries out the scripted player's intents with a tracked head and two hands. Places in the world
 * are converted with Devices.ToSpace before the head or a hand is moved there. Grip is held from
 * construction on, and while the partner holds the right hand, the left one points, carries and
 * presses buttons.
 */
using Content;

namespace Tests;

/// <summary>Has head and hands.</summary>
sealed class HeadsetScriptedPlayer : ScriptedPlayer
{
    /// <summary>What a hand points at where nothing stands.</summary>
    readonly SceneObject _aim = SceneObject.Create("Aim");

    public HeadsetScriptedPlayer(GameDriver game) : base(game)
    {
        Scenes.KeepAcrossLoads(_aim);
        game.RightHand.Release(Button.Trigger).Hold(Button.Grip);
        game.LeftHand.Hold(Button.Grip);
    }

    static Transform HerHand => Partner.Instance.Transform.Find(Partner.LeftHandBone)!;
    DriverHand Hand => Player.IsHoldingHand() ? Game.LeftHand : Game.RightHand;

    /// <summary>Both hands stay before him.</summary>
    protected override void Look(Vector3 way)
    {
        // Converting two points and subtracting them yields a direction, as the offset of the
        // tracking space cancels out.
        var turn = Maths.LookRotation(Devices.ToSpace(Body.Position + way) - Devices.ToSpace(Body.Position));
        // With something held, the head turns at 150 degrees a second: at a step of 1/60 s that is
        // 2.5 degrees, a quarter of the way if 10 are left. The lower bound of 0.1 prevents a
        // division by zero.
        if (Held != null) turn = Maths.Slerp(Devices.Head.Rotation, turn, 150 * Clock.Step / MathF.Max(Maths.Angle(Devices.Head.Rotation, turn), 0.1f));
        var ahead = Maths.Euler(0, turn.Yaw(), 0);
        Game.Head.MoveTo(Devices.Head.Position, turn);
        foreach (var (hand, side) in new[] { (Game.LeftHand, -1), (Game.RightHand, 1) })
            hand.MoveTo(ahead.Rotate(new Vector3(side * 0.25f, 1.25f, 0.35f)), Held == null || hand != Hand ? null : ahead * Maths.Euler(-12, 0, 0));
    }

    protected override void Walk(bool ahead) => Game.LeftHand.Push(0, ahead ? 1 : 0);

    protected override void Aim(SceneObject it)
    {
        Look((it.Transform.Position - Body.Position).Flat());
        Hand.AimAt(it);
    }

    protected override void AimHeld(Vector3 place)
    {
        _aim.Transform.Position = place;
        Aim(_aim);
    }

    protected override void Hold(Button button) => Hand.Hold(button);
    protected override void Release(Button button) => Hand.Release(button);

    protected override void Reach()
    {
        // Grip is already held, so it must be let go and pressed anew at her hand.
        Game.RightHand.Release(Button.Grip);
        Wait(0.5f);
        Game.RightHand.MoveTo(Devices.ToSpace(HerHand.Position), Devices.Head.Rotation);
        Wait(0.1f);
        Game.RightHand.Hold(Button.Grip);
    }

    public override void LetGoOfHand()
    {
        Game.RightHand.Release(Button.Grip);
        Wait(0.3f);
        // Look draws the hand back only after the hold has ended, because until then Step keeps
        // putting it on hers.
        Look(Player.FaceTransform!.Forward.Flat());
        Game.RightHand.Hold(Button.Grip);
        Wait(0.5f);
    }

    protected override void Step()
    {
        if (Player.IsHoldingHand()) Game.RightHand.MoveTo(Devices.ToSpace(HerHand.Position));
        base.Step();
    }
}
