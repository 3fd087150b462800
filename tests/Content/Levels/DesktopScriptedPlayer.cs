using Content;

namespace Tests;

/// <summary>Has a mouse, keys and a screen: he moves the mouse until what he sees stands where he wants it.</summary>
class DesktopScriptedPlayer(GameDriver game) : ScriptedPlayer(game)
{
    /// <summary>Degrees for each count of the mouse and, at most, for each second, with free hands and while he carries something.</summary>
    const float Count = 0.09f, Fast = 400, Careful = 120;

    /// <summary>How quickly the eye corrects the hand, as a rate for each second.</summary>
    const float Correction = 10, CarefulCorrection = 3;

    readonly Controls _desk = game.SitDown();

    /// <summary>Where he looks, what he looks at, or the place over which he wants what he holds.</summary>
    Vector3 _way = Vector3.UnitZ;
    SceneObject? _target;
    Vector3? _place;

    protected static Transform Eyes => Player.FaceTransform!;

    protected override void Look(Vector3 way)
    {
        _way = way;
        _target = null;
        _place = null;
    }
    protected override void Walk(bool ahead) => _desk.Set(KeyCode.W, ahead);

    protected override void Aim(SceneObject it)
    {
        _target = it;
        _place = null;
        Wait(() => Miss().Length() < 0.5f, 5);
    }

    protected override void AimHeld(Vector3 place)
    {
        _way = place - Eyes.Position;
        _target = null;
        _place = place;
    }

    protected override void Hold(Button button) => _desk.Set(KeyOf(button), true);
    protected override void Release(Button button) => _desk.Set(KeyOf(button), false);

    static KeyCode KeyOf(Button button) => button switch
    {
        Button.Trigger => KeyCode.MouseLeft,
        Button.One => KeyCode.E,
        Button.Two => KeyCode.Q,
        _ => throw new ArgumentOutOfRangeException(nameof(button)),
    };

    protected override void Reach() => PressHand();
    public override void LetGoOfHand() => PressHand();

    void PressHand()
    {
        Wait(0.3f);
        _desk.Set(KeyCode.F, true);
        Wait(0.1f);
        _desk.Set(KeyCode.F, false);
        Wait(0.5f);
    }

    protected override void Step()
    {
        var (rate, most) = Held == null ? (Correction, Fast * Clock.Step) : (CarefulCorrection, Careful * Clock.Step);
        var turn = Miss() * rate * Clock.Step;
        if (turn.Length() > most) turn *= most / turn.Length();
        _desk.MoveMouse(turn / Count);
        base.Step();
    }

    /// <summary>Degrees to the right and down from what he watches to where he wants it.</summary>
    protected Vector2 Miss()
    {
        var (seen, wanted) = (Eyes.Forward, _way);
        if (_target.Alive() is { } target)
        {
            wanted = MiddleOf(target) - Eyes.Position;
            // In a menu he watches the spot that his hand points at.
            if (Player.CurrentHandType == Player.HandType.MenuHand) seen = Pointed(wanted.Length()) - Eyes.Position;
        }
        if (Held != null && _place is { } place)
        {
            seen = MiddleOf(Held.Object) - Eyes.Position;
            wanted = place - Eyes.Position;
        }
        var (from, to) = (Maths.LookRotation(seen).ToEuler(), Maths.LookRotation(wanted).ToEuler());
        return new Vector2(Maths.DeltaAngle(from.Y, to.Y), Maths.DeltaAngle(from.X, to.X));
    }

    static Vector3 MiddleOf(SceneObject it) => (it.GetBelow<Collider>()?.Bounds ?? it.GetBelow<Renderer>()!.WorldBounds).Center;

    static Vector3 Pointed(float distance)
    {
        var hand = Devices.Space!.RightHand!;
        return hand.Position + hand.Forward * distance;
    }
}
