namespace Content;

/// <summary>
/// Waits until the player has been in the owner's trigger for some seconds while the partner stands at the place, doesn't heal him, and no
/// mob is near, since a player who dodges into a lift doesn't mean to leave the fight.
/// </summary>
sealed class WaitForBothRiders : FsmAction
{
    const float SafeRadiusMetres = 20;

    /// <summary>A contact that has not been reported for this long has ended.</summary>
    const float ContactTimeoutSeconds = 0.1f;

    public FettersPlace Place = null!;
    public Func<bool>? IsPowered;
    public float Seconds;
    [Names(Named.Event)] public string? SendEvent;

    float _playerSeenAt, _secondsAboard;

    public override void Enter()
    {
        _playerSeenAt = float.NegativeInfinity;
        _secondsAboard = 0;
    }

    public override void OnTrigger(ContactKind kind, Collider other)
    {
        if (kind != ContactKind.Exit && other.Object.Layer == Const.LayerPlayer) _playerSeenAt = Clock.Now;
    }

    public override void Step()
    {
        var areAllAboard = Place.HasPartnerDismounted && !Partner.Instance.IsJoiningHand
            && Clock.Now - _playerSeenAt < ContactTimeoutSeconds;
        _secondsAboard = areAllAboard && IsPowered?.Invoke() != false && !IsMobNear() ? _secondsAboard + Clock.Delta : 0;
        if (_secondsAboard >= Seconds) Finish(SendEvent);
    }

    static bool IsMobNear() =>
        Map.Current?.MobSpawnerManager.CheckLivingMobAroundPoint(Player.Instance.Transform.Position, SafeRadiusMetres) == true;
}
