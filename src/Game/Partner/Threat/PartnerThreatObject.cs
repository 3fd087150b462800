namespace Game;

/// <summary>While enabled, frightens the partner if it is near her and in her line of sight.</summary>
public sealed class PartnerThreatObject : Component
{
    /// <summary>Hysteresis: a range that she is already inside is this much wider.</summary>
    const float AcceptableReactionRange = 0.1f;
    const float PartnerRootToNeckHeight = 1.35f;

    /// <summary>The distance within which a reaction plays; 0 for never.</summary>
    public sealed class ActionInfo(float distance)
    {
        public float Distance = distance;

        public bool HasDistance => Distance != 0;

        public float GetSqrDistance(bool withAcceptableRange) =>
            MathF.Pow(withAcceptableRange ? Distance + AcceptableReactionRange : Distance, 2);
    }

    /// <summary>The strength at distance 0. It falls linearly to nothing at <see cref="_ReactionDistance"/>.</summary>
    public int ThreatValue;
    public float _ReactionDistance;

    /// <summary>She turns to it if it is outside her view.</summary>
    public bool UseTurn;
    public ActionInfo _NervousAction = new(15), _GuardAction = new(5);

    /// <summary>It doesn't interrupt her talk.</summary>
    public bool NotCancelTalkAction;

    /// <summary>It neither starts a reaction nor keeps one going by itself.</summary>
    public bool NotContinueGuardMotion;

    public float ThreatForPartner { get; private set; }
    public float ToPartnerSqrDistance { get; private set; }

    static PartnerThreatController Controller => Partner.Instance.ThreatController;

    public void SetReactionDistance(float distance) => _ReactionDistance = distance;
    public void SetNotCancelTalkAction(bool value) => NotCancelTalkAction = value;
    public void SetNotContinueGuardMotion(bool value) => NotContinueGuardMotion = value;

    public void SetMotionDistance(float nervousDistance, float guardDistance)
    {
        _NervousAction.Distance = nervousDistance;
        _GuardAction.Distance = guardDistance;
    }

    protected override void OnDisable() => Controller.RemoveThreatObject(this);

    protected override void Step()
    {
        var controller = Controller;
        if (Measure(controller)) controller.AddTreatObject(this);
        else controller.RemoveThreatObject(this);
    }

    bool Measure(PartnerThreatController controller)
    {
        if (_ReactionDistance <= 0 || ThreatValue <= 0) return false;

        var neck = controller.Transform.Position + Vector3.UnitY * PartnerRootToNeckHeight;
        var reach = controller.Contains(this) ? _ReactionDistance + AcceptableReactionRange : _ReactionDistance;
        ToPartnerSqrDistance = Vector3.DistanceSquared(neck, Transform.Position);
        ThreatForPartner = (1 - MathF.Sqrt(ToPartnerSqrDistance) / reach) * ThreatValue;
        return ThreatForPartner > 0 && !PhysicsUtils.LinecastNonAlloc(neck, Transform.Position, out _, controller.RaycastLayerMask);
    }
}
