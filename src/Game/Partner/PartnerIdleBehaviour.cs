/*
 * Step drives everything here: it measures how long she has been idle, aims her look at the
 * player, counts the time without player activity towards a spoken line, and turns her when the
 * player is too far off her forward axis. Turns are commands pushed to the AI, so forbidding them
 * also cancels one that is pending. Reset obtains the look-at handle that Step uses and ExitMap
 * drops it, so Reset is needed again afterwards.
 */
namespace Game;

/// <summary>
/// What the partner does while nothing is asked of her: watches the player, turns to him and speaks up after a long wait.
/// </summary>
sealed class PartnerIdleBehaviour(Partner partner)
{
    const string TurnChainName = "TurnToPlayer";

    /// <summary>Frames for which she must be free to turn before she does.</summary>
    const int AcceptTurnCheckCount = 3;

    readonly Holds _turnHolds = new();
    readonly PartnerStepAside _stepAside = new(partner);
    readonly PartnerGlances _glances = new(partner);
    LookAtSystem.Handle? _lookAt;
    PartnerCommandGeneric? _turnCommand;
    /// <summary>
    /// Starts at 1, so she does not turn until turning is enabled.
    /// </summary>
    int _turnDisableCount = 1, _turnCheckCount;
    float _noOperationSeconds;

    /// <summary>
    /// -1 while she is busy, 0 in the first idle step, then the seconds since.
    /// </summary>
    public float IdleSeconds { get; private set; } = -1;
    public bool CanTurn => _turnDisableCount == 0 && !_turnHolds.Any && !partner.IsGimmickOperating;

    public void Start() => Player.Instance.AddHandleDownTriggeredListener(ResetNoOperationTime);

    public void Destroy()
    {
        if (Player.IsExists) Player.Instance.RemoveHandleDownTriggeredListener(ResetNoOperationTime);
    }

    /// <summary>
    /// Repeated calls keep the handle that exists.
    /// </summary>
    public void Reset() => _lookAt ??= partner.LookAtSystem.SetLookAt("LookAtPlayer", null, LookAtSystem.LayerName.Player);

    public void ExitMap()
    {
        partner.LookAtSystem.ResetAllLayers();
        _lookAt = null;
        partner.SetLookAtPlayerEnabled(false);
        ResetTurnEnabled(false);
        _turnHolds.ReleaseAll();
    }

    public IDisposable HoldTurning(object owner)
    {
        // Added before the cancellation, so CanTurn is already false when the pending turn stops.
        var hold = _turnHolds.Add(owner);
        StopTurning();
        return hold;
    }

    public void StopTurning()
    {
        if (partner.AI.IsPending(_turnCommand)) partner.AI.CancelChainByChainName(TurnChainName);
    }

    /// <summary>
    /// Calls nest: after two disables it takes two enables to reach 0 again. An enable at 0 is not
    /// saved up against a later disable.
    /// </summary>
    public void SetTurnEnabled(bool enabled) => SetTurnDisableCount(Math.Max(_turnDisableCount + (enabled ? -1 : 1), 0));
    public void ResetTurnEnabled(bool enabled) => SetTurnDisableCount(enabled ? 0 : 1);

    public void ResetNoOperationTime() => _noOperationSeconds = 0;

    public void Step()
    {
        var isIdle = partner.IsIdle();
        IdleSeconds = !isIdle ? -1 : IdleSeconds < 0 ? 0 : IdleSeconds + Clock.Delta;

        // While she is busy the target is left as it was last set.
        if (isIdle) partner.LookAtSystem.SetTarget(_lookAt, partner.IsWatchingPlayer ? Player.Instance.LookTransform : null);
        if ((partner.CurrentFlavorMask & Partner.FlavorMask.NoOperation) != 0) StepNoOperation(Player.Instance);
        if (ShouldTurn(isIdle)) TurnToPlayer();
        _stepAside.Step();
        _glances.Step(isIdle && partner.IsWatchingPlayer);
    }

    void SetTurnDisableCount(int count)
    {
        _turnDisableCount = count;
        if (count > 0) StopTurning();
    }

    void StepNoOperation(Player player)
    {
        if (player.IsTurning || player.IsMoving || player.IsGrabbing(null) || partner.IsKidnapping
            || partner.ThreatController.TopThreatObject != null)
        {
            ResetNoOperationTime();
            return;
        }
        _noOperationSeconds += Clock.Delta;
        var interval = partner._NoOperationVoiceIntervalTime;
        // An interval of zero or less turns the voice off.
        if (interval <= 0 || _noOperationSeconds < interval) return;
        // Subtracting keeps the remainder: with an interval of 30 s, 30.02 s leaves 0.02 s, so the
        // lines don't drift later.
        _noOperationSeconds -= interval;
        partner.PlayTalk(partner._NoOperationVoice, lookHighPriority: true, onEndTalk: null, PartnerTalkController.DefaultFunctionMask,
            priority: 1, ScreenText.Line);
    }

    bool ShouldTurn(bool isIdle)
    {
        if (!isIdle || !CanTurn || !partner.IsWatchingPlayer || partner.AI.IsPending(_turnCommand))
        {
            _turnCheckCount = 0;
            return false;
        }
        // The first three free steps only count, and the fourth measures the angle. The count then
        // stays at 3, so the angle is tested at each step until she turns or is no longer free.
        if (_turnCheckCount < AcceptTurnCheckCount)
        {
            _turnCheckCount++;
            return false;
        }
        var toPlayer = (Player.Instance.Transform.Position - partner.Transform.Position).Flat();
        return Maths.Angle(toPlayer, partner.Transform.Forward) >= partner._TurnToPlayerAngleDiff;
    }

    void TurnToPlayer()
    {
        _turnCheckCount = 0;
        // Within range she turns on the spot, without a marker to walk to.
        var marker = partner.InCanTurnRange() ? null : partner._AdjustTurnTarget;
        if (marker != null)
        {
            var fetters = partner.Fetters.Transform.Position;
            var (min, max) = partner._IdleTurnRange;
            // Keeps her direction from the fetters but puts her in the middle of the range: with 1
            // and 2 the marker lies 1.5 away from them.
            marker.Position = fetters + (partner.Transform.Position - fetters).Normalized() * (min + max) / 2;
        }
        _turnCommand = PartnerCommandGeneric.FacePlayer(TurnChainName, Partner.CommandPriority.TurnToPlayer, walkTo: marker);
        partner.AI.PushChain(TurnChainName, _turnCommand);
    }
}
