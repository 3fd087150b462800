namespace Content;

/// <summary>Waits until the player and the released fetters have been in the trigger for a moment, with the partner near.</summary>
sealed class WaitForRiders : FsmAction
{
    const float RequiredSeconds = 0.8f;

    /// <summary>Generous, because the partner stops two steps short of the fetters.</summary>
    const float MaxPartnerMetres = 2.8f;

    /// <summary>A contact that has not been reported for this long has ended.</summary>
    const float ContactTimeoutSeconds = 0.1f;

    [Names(Named.Event)] public string? SendEvent;

    float _playerSeenAt, _fettersSeenAt, _secondsAboard;

    public override void Enter()
    {
        _playerSeenAt = float.NegativeInfinity;
        _fettersSeenAt = float.NegativeInfinity;
        _secondsAboard = 0;
    }

    public override void OnTrigger(ContactKind kind, Collider other)
    {
        if (kind == ContactKind.Exit) return;
        if (other.Object.Layer == Const.LayerPlayer) _playerSeenAt = Clock.Now;
        else if (other.Object.Layer == Const.LayerFetters && other.Object.GetInParents<Grabbable>()?.IsBeingGrabbed != true)
            _fettersSeenAt = Clock.Now;
    }

    public override void Step()
    {
        var areAllAboard = Partner.IsExists && Clock.Now - MathF.Min(_playerSeenAt, _fettersSeenAt) < ContactTimeoutSeconds
            && Vector3.Distance(Partner.Instance.Transform.Position, Owner.Transform.Position) < MaxPartnerMetres;
        _secondsAboard = areAllAboard ? _secondsAboard + Clock.Delta : 0;
        if (_secondsAboard >= RequiredSeconds) Finish(SendEvent);
    }
}
