namespace Game;

/// <summary>Picks the strongest of the threats near the partner, makes her look at it, and requests her reaction.</summary>
public sealed class PartnerThreatController : Component
{
    public enum MotionKind { Guard, None, Nervous }

    public Partner _Partner = null!;

    /// <summary>The layers that block her line of sight.</summary>
    public int RaycastLayerMask;

    /// <summary>In degrees. She turns to a threat outside it.</summary>
    public float ViewAngle = 140;

    readonly List<PartnerThreatObject> _threats = [];
    PartnerThreatObject? _lookedAt;
    LookAtSystem.Handle? _look;

    public PartnerThreatObject? TopThreatObject { get => field.Alive(); private set; }

    /// <summary>Whether some threat may start a reaction or keep one going.</summary>
    public bool IsContinueThreatAction { get; private set; }
    public MotionKind CurrentMotion { get; private set; } = MotionKind.None;
    public bool EnableThreatAction { get; private set; } = true;
    public bool CallsForReaction => IsContinueThreatAction && CurrentMotion != MotionKind.None;

    public bool Contains(PartnerThreatObject threat) => _threats.Contains(threat);
    public void RemoveThreatObject(PartnerThreatObject threat) => _threats.Remove(threat);
    public void ClearThreatList() => _threats.Clear();

    public void AddTreatObject(PartnerThreatObject threat)
    {
        if (!Contains(threat)) _threats.Add(threat);
    }

    public void SetEnableThreatAction(bool enabled)
    {
        EnableThreatAction = enabled;
        if (!enabled) CancelReaction();
    }

    public void Reset()
    {
        LookAt(null);
        CancelReaction();
        ClearThreatList();
        Evaluate();
    }

    protected override void LateStep()
    {
        Evaluate();
        var threat = _Partner.GameHealth.IsHeavyWound ? null : TopThreatObject;
        LookAt(threat);
        if (threat != null && EnableThreatAction && CallsForReaction) _Partner.RequestPartnerThreat(callbackOnEnd: null);
    }

    void Evaluate()
    {
        var previous = CurrentMotion;
        TopThreatObject = null;
        IsContinueThreatAction = false;
        CurrentMotion = MotionKind.None;
        foreach (var threat in _threats)
        {
            if (threat.ThreatForPartner > (TopThreatObject?.ThreatForPartner ?? 0)) TopThreatObject = threat;
            IsContinueThreatAction |= !threat.NotContinueGuardMotion;
            if (IsWithin(threat, threat._GuardAction, previous == MotionKind.Guard)) CurrentMotion = MotionKind.Guard;
            else if (CurrentMotion == MotionKind.None && IsWithin(threat, threat._NervousAction, previous == MotionKind.Nervous))
                CurrentMotion = MotionKind.Nervous;
        }

        static bool IsWithin(PartnerThreatObject threat, PartnerThreatObject.ActionInfo range, bool wasInside) =>
            range.HasDistance && threat.ToPartnerSqrDistance <= range.GetSqrDistance(wasInside);
    }

    void LookAt(PartnerThreatObject? threat)
    {
        if (threat == _lookedAt) return;
        _lookedAt = threat;
        if (threat == null) _Partner.LookAtSystem.ResetLayer(_look);
        // The top threat can change every frame, as in a ring of swords, so the request is reused while it holds its layer.
        else if (!_Partner.LookAtSystem.SetTarget(_look, threat.Transform))
            _look = _Partner.LookAtSystem.SetLookAt("ThreatAction", threat.Transform, LookAtSystem.LayerName.Interest);
    }

    void CancelReaction() => _Partner.AI.CancelChainByChainName(Partner.ThreatCommandChainName);
}
