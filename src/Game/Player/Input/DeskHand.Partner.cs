namespace Game;

// Given to the partner, it lies on her hand whatever the mouse does.
sealed partial class DeskHand
{
    /// <summary>The arm's length from the neck, which lies that far below the eyes, and the speed at which it reaches out.</summary>
    const float ArmLength = 0.8f, Neck = 0.25f, ReachSpeed = 3;

    /// <summary>A hand closes on another one in the first distance and is free of it beyond the second.</summary>
    const float Touching = 0.1f, Clear = 0.35f;

    /// <summary>For nobody farther off, in metres, does it leave its place.</summary>
    const float Inviting = 2;

    /// <summary>The partner's hand that it was given to, and the one that it has let go but not left yet.</summary>
    Transform? _hers, _parting;
    bool _hasClosed;

    /// <summary>It lies on the partner's, or is on its way there.</summary>
    public bool IsGiven => _hers != null;

    /// <summary>On its way to her hand and away from it, it is open. Else it is closed if it carries a device.</summary>
    public bool Grips(bool carries) => _hers != null ? _hasClosed : carries && _parting == null;

    /// <summary>Reaches for the partner's hand if she offers one to this hand.</summary>
    public void Give()
    {
        if (Held != null || OfferedHand() is not { } offered) return;
        _hers = offered;
        _parting = null;
        _hasClosed = false;
    }

    public void LetGo()
    {
        _parting = _hers;
        _hers = null;
    }

    /// <summary>Lies on the partner's hand, as far as the arm reaches. False when it was not given to her.</summary>
    public bool Reach(Vector3 head)
    {
        var offered = OfferedHand();
        if (_parting != null && (offered != _parting || Vector3.Distance(_place, PlaceOf(_parting)) > Clear)) _parting = null;
        if (_hers != null && offered != _hers) LetGo();
        if (_hers == null) return false;

        var neck = head - Vector3.UnitY * Neck;
        var hers = PlaceOf(_hers);
        var goal = neck + (hers - neck).Normal() * MathF.Min(Vector3.Distance(hers, neck), ArmLength);
        _hasClosed |= Vector3.Distance(_place, hers) < Touching;
        _place = Maths.MoveTowards(_place, goal, ReachSpeed * Clock.RealDelta);
        var turn = Maths.LookRotation(goal - neck);
        Pose = new Pose(_place - turn.Rotate(DeskPlayer.Palm), turn);
        return true;
    }

    Transform? OfferedHand()
    {
        if (!Partner.IsExists || Partner.Instance.GetOfferedHand(hand).Alive() is not { } hers) return null;
        return Vector3.Distance(hers.Position, Player.Instance.FaceTransform!.Position) < Inviting ? hers : null;
    }
}
