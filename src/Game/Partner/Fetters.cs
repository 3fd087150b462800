namespace Game;

/// <summary>The weight the partner is chained to. The player moves it with the magnet, and she can ride on it.</summary>
public sealed class Fetters : Component
{
    public enum ChainSoundType { Normal, Event }

    /// <summary>The fetters are at rest after staying below this speed, in m/s, for <see cref="RestSeconds"/>.</summary>
    const float RestSpeed = 0.03f;
    const float RestSeconds = 0.3f;

    public Grabbable _Grab = null!;
    public Animator? _Animator;
    public ParentConstraint? _ParentConstraint;
    public IgnoreCollisionController? _IgnoreCollisionController;
    public MeshRoot? MeshRoot;
    public Body? Rigidbody;
    public IReadOnlyList<Body> Chains = [];

    /// <summary>Maximum distance from the pivot to the ground, in any orientation.</summary>
    const float GroundReachMetres = 0.5f;

    float _restSeconds;
    Collider? _ground;
    Vector3 _groundPosition;

    public Grabbable Grabbable => _Grab;

    /// <summary>True while they rest on a fit locator.</summary>
    public bool StayOnFitLocator { get; private set; }
    public bool IsMountedPartner { get; private set; }
    public ChainSoundType ChainSound { get; private set; }

    /// <summary>Moves all chain links to the fetters.</summary>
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

    /// <summary>Makes the fetters dynamic, so that they fall and roll.</summary>
    public void EnablePhysicsEffect(Action? onStart)
    {
        SetEnableKinematic(false);
        onStart?.Invoke();
    }

    public void DisablePhysicsEffect() => SetEnableKinematic(true);

    public void SetEnableKinematic(bool enable)
    {
        _ground = null;
        _restSeconds = 0;
        if (Rigidbody == null) return;
        Rigidbody.IsKinematic = enable;
        Rigidbody.CollisionMode = enable ? CollisionMode.Discrete : CollisionMode.Continuous;
    }

    protected override void Start() => _Grab.OnBeginGrab += () => SetEnableKinematic(false);

    /// <summary>
    /// Resting fetters are kinematic so that nothing pushes them, and turn dynamic when their ground moves or disappears.
    /// </summary>
    protected override void PhysicsStep()
    {
        if (_ground != null && !(_ground.IsActiveAndEnabled && _ground.Transform.Position == _groundPosition)) SetEnableKinematic(false);
        if (Rigidbody is not { IsKinematic: false } body) return;
        _restSeconds = _Grab.IsBeingGrabbed || body.Velocity.Length() > RestSpeed ? 0 : _restSeconds + Clock.Step;
        if (_restSeconds > RestSeconds) Rest();
    }

    void Rest()
    {
        SetEnableKinematic(true);
        var foot = Transform.Position;
        var reach = Vector3.UnitY * GroundReachMetres;
        if (PhysicsUtils.LinecastNonAlloc(foot + reach, foot - reach, out var hit, 1 << Const.LayerDefault | 1 << Const.LayerPointable))
        {
            _ground = hit.Collider;
            _groundPosition = hit.Collider!.Transform.Position;
        }
    }

    /// <summary>Asks the partner to sit on the fetters. Returns null if she can't.</summary>
    public PartnerCommandChain? RequestMountCommand(string ownerName, bool acceptPhysics, Transform? lookAtTarget, Action? onMounted) =>
        null;

    /// <summary>Pulls the partner towards a target. Returns null if she can't be pulled.</summary>
    public PartnerCommandChain? RequestAbsorptionCommand(string ownerName, Action? onAbsorbed, Action? onCancelled,
        Transform target, float radius, float speed, float grabbedSpeed) => null;
}
