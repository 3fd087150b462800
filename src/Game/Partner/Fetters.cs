namespace Game;

/// <summary>The weight that the partner is chained to. The player carries it with the magnet, and her on it.</summary>
public sealed class Fetters : Component
{
    public enum ChainSoundType { Normal, Event }

    /// <summary>Slower than this, in metres a second, for so many seconds they have come to rest.</summary>
    const float RestSpeed = 0.03f, RestTime = 0.3f;

    public Grabbable _Grab = null!;
    public Animator? _Animator;
    public ParentConstraint? _ParentConstraint;
    public IgnoreCollisionController? _IgnoreCollisionController;
    public MeshRoot? MeshRoot;
    public Body? Rigidbody;
    public IReadOnlyList<Body> Chains = [];

    /// <summary>However they lie, their ground is at most so far from their foot, in metres.</summary>
    const float GroundReach = 0.5f;

    float _rest;
    Collider? _ground;
    Vector3 _groundPlace;

    public Grabbable Grabbable => _Grab;

    /// <summary>They have come to lie on a place made for them.</summary>
    public bool StayOnFitLocator { get; private set; }
    public bool IsMountedPartner { get; private set; }
    public ChainSoundType ChainSound { get; private set; }

    /// <summary>Brings the chain back to them.</summary>
    public void ResetChains()
    {
        foreach (var link in Chains) link.Transform.Pose = Transform.Pose;
    }

    public void DisablePointable(bool blackMode) => _Grab.IsEnabled = false;
    public void EnablePointable(bool blackMode) => _Grab.IsEnabled = true;
    public void ChangeChainSoundSetting(ChainSoundType type) => ChainSound = type;

    public void AddParentConstraint(Transform source, bool resetRotationOffset)
    {
        if (_ParentConstraint == null) Log.Error("ParentConstraintを設定してください。");
        else _ParentConstraint.AddSource(source);
    }

    public bool CheckParentConstraint(Transform source) => _ParentConstraint?.Sources.Exists(s => s.Transform == source) == true;
    public void RemoveAllParentConstraints() => _ParentConstraint?.Sources.Clear();

    /// <summary>Lets them fall and roll.</summary>
    public void EnablePhysicsEffect(Action? onStart)
    {
        SetEnableKinematic(false);
        onStart?.Invoke();
    }

    public void DisablePhysicsEffect() => SetEnableKinematic(true);

    public void SetEnableKinematic(bool enable)
    {
        _ground = null;
        _rest = 0;
        if (Rigidbody == null) return;
        Rigidbody.IsKinematic = enable;
        Rigidbody.CollisionMode = enable ? CollisionMode.Discrete : CollisionMode.Continuous;
    }

    protected override void Start() => _Grab.OnBeginGrab += () => SetEnableKinematic(false);

    /// <summary>What lies still is not pushed about, but falls when its ground goes.</summary>
    protected override void PhysicsStep()
    {
        if (_ground != null && !(_ground.IsActiveAndEnabled && _ground.Transform.Position == _groundPlace)) SetEnableKinematic(false);
        if (Rigidbody is not { IsKinematic: false } body) return;
        _rest = _Grab.IsBeingGrabbed || body.Velocity.Length() > RestSpeed ? 0 : _rest + Clock.Step;
        if (_rest > RestTime) Rest();
    }

    void Rest()
    {
        SetEnableKinematic(true);
        var (foot, reach) = (Transform.Position, Vector3.UnitY * GroundReach);
        if (PhysicsUtils.LinecastNonAlloc(foot + reach, foot - reach, out var hit, 1 << Const.LayerDefault | 1 << Const.LayerPointable))
        {
            _ground = hit.Collider;
            _groundPlace = hit.Collider!.Transform.Position;
        }
    }

    /// <summary>Asks her to sit on them; none when she can't.</summary>
    public PartnerCommandChain? RequestMountCommand(string ownerName, bool acceptPhysics, Transform? lookAtTarget, Action? onMounted) => null;

    /// <summary>Lets something draw her towards it; none when she can't be drawn.</summary>
    public PartnerCommandChain? RequestAbsorptionCommand(string ownerName, Action? onAbsorbed, Action? onCancelled,
        Transform target, float radius, float speed, float grabbedSpeed) => null;
}
