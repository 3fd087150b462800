namespace Game;

/// <summary>
/// The player's request for the partner's hands, from the press of the key. It stands until he has got them and, if he is wounded, she has
/// healed him. It also ends when she won't offer them any more, or when he walks away. In a fight he clicks and dodges meanwhile. Tracked
/// hands take hers without a request.
/// </summary>
sealed class HandRequest(Partner partner)
{
    /// <summary>A press also takes a hand that is offered, without a sign of it before, up to this much later.</summary>
    const float EarlyPressSeconds = 1.2f;

    /// <summary>A sidestep is shorter.</summary>
    const float WalkAwayMetres = 1.5f;

    float _nearestMetres;
    Vector3 _partnerPlace;
    bool _hasJoined;

    public bool IsStanding { get; private set; }
    public float AskedAt { get; private set; }

    /// <summary>She holds his hands to heal him, or will offer them once she has got over a hit or off her ball.</summary>
    bool IsForCure => partner is { JoinHandCure: { Enabled: true, NeedsCure: true } } or { IsJoiningHand: true };

    public void Begin()
    {
        IsStanding = true;
        _hasJoined = false;
        AskedAt = Clock.Now;
        _nearestMetres = float.PositiveInfinity;
        _partnerPlace = partner.Transform.Position;
    }

    public void Withdraw() => IsStanding = false;

    /// <summary>Ends a standing request once it is fulfilled, in vain or given up.</summary>
    /// <param name="isReaching">A hand is on its way to hers.</param>
    /// <param name="hasJoined">Every hand that was given to her has got hold of hers.</param>
    /// <param name="isBusy">The player does something else: he clicks or walks.</param>
    public void Step(bool isReaching, bool hasJoined, bool isWalking, bool isBusy)
    {
        _hasJoined |= hasJoined;
        // A hit that parts them only puts the cure off for a player who goes on waiting.
        var isFulfilled = _hasJoined && (isBusy || !IsForCure);
        var isInVain = !isReaching && !IsForCure && Clock.Now - AskedAt > EarlyPressSeconds;
        IsStanding = !isFulfilled && !isInVain && !(isWalking && HasWalkedAway());
    }

    /// <summary>Alone, or with her on the ball that he carries.</summary>
    bool HasWalkedAway()
    {
        if (!partner.Fetters.IsMountedPartner) _partnerPlace = partner.Transform.Position;
        var metres = (Player.Instance.Transform.Position - _partnerPlace).Flat().Length();
        _nearestMetres = MathF.Min(_nearestMetres, metres);
        return metres > _nearestMetres + WalkAwayMetres;
    }
}
