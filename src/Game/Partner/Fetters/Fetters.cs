namespace Game;

/// <summary>
/// The weight the partner is chained to. When the magnet grabs it, it stays pinned until she has mounted; she rides while it is carried
/// and gets off once it has landed.
/// </summary>
public sealed partial class Fetters : Component
{
    public enum State { Floating, Falling }
    public enum EmissionMode { Idle, Move, Break }

    /// <summary>Seconds in which pinned fetters rise to their height.</summary>
    const float SuppressionTime = 0.5f;
    const float StableSpeedSquared = 0.001f;

    /// <summary>Longer than the stillness at the top of a hop, so that they never freeze in mid-air.</summary>
    internal const float RestSeconds = 0.08f;

    /// <summary>Fetters that fall nearer than this to the player would rest on the feet.</summary>
    const float PlayerReachMetres = 0.6f;

    public Grabbable _Grab = null!;
    public GravityController _Gravity = null!;
    public Animator _Animator = null!;
    public FettersObstructionChecker? _ObstructionChecker;
    public IgnoreCollisionController? _IgnoreCollisionController;
    public ParentConstraint? _ParentConstraint;
    public TriggerEventDispatcher? _DiveInObjectDispatcher;
    public Renderer? _FettersMeshRenderer;

    /// <summary>The point on top where she sits.</summary>
    public Transform CenterTopLocator = null!;

    /// <summary>Stands in for her body during a ride.</summary>
    public Collider _PartnerMountCollider = null!;

    /// <summary>Held fetters wait for her this many metres above the ground.</summary>
    public float _SuppressionHeightLimit = 0.2f;

    /// <summary>After <see cref="RequestDelayMount"/>, a grab shorter than this doesn't call her.</summary>
    public float _DelayMountTimeLimit = 0.3333f;

    readonly FettersLock _lock;
    readonly FettersRollOff _rollOff;
    Action? _floatingEvent, _fallingEvent;
    Freeze _defaultConstraints;

    /// <summary>The lock of <see cref="DisablePointable"/>.</summary>
    IDisposable? _ownLock;

    /// <summary>How long they have been pinned above the ground, waiting for her; null while they aren't.</summary>
    float? _suppressionTimer;
    float _delayMountTimer, _stillSeconds;
    bool _hasDelayMountRequest, _isEndFit;

    public Fetters()
    {
        _lock = new FettersLock(this);
        _rollOff = new FettersRollOff(this);
    }

    public event Action<int>? OnChangeEmissionEvent;

    public Grabbable Grabbable => _Grab;
    public Body Rigidbody => _Grab.Rigidbody;
    public GravityController Gravity => _Gravity;
    public Animator Animator => _Animator;
    public IgnoreCollisionController? IgnoreCollisionController => _IgnoreCollisionController;

    /// <summary>Floating while the player holds them, unless something else is drawing them away.</summary>
    public State CurrentState => _Grab.IsBeingGrabbed && !IsBeingAbsorbed ? State.Floating : State.Falling;
    public EmissionMode CurrentEmissionMode { get; set; }
    public bool IsMountedPartner { get; private set; }

    /// <summary>The fetters stay dynamic at rest, so that outside forces move them.</summary>
    public bool AcceptPhysics { get; set; }

    /// <summary>The dismount rule of the place they are in.</summary>
    public FettersPlace.Constraint PlaceState { get; set; }
    public Vector3 DismountDirection { get; set; }

    /// <summary>False where the place or the stage keeps her seated.</summary>
    public bool MayDismount => PlaceState != FettersPlace.Constraint.CantDismount && !AcceptPhysics;
    public Action? DismountEvent { get; private set; }

    /// <summary>Whether they have entered a solid object, and where.</summary>
    public bool InDiveInObject { get; private set; }
    public Vector3 DiveStartPosition { get; private set; }

    public float DistanceFromGround => _Gravity.DistanceFromGround;
    public bool StayOnFitLocator => _isEndFit && IsLanded();
    public bool IsMountDelaying => _hasDelayMountRequest && _delayMountTimer <= _DelayMountTimeLimit;

    static Partner Partner => Partner.Instance;

    public bool IsStable() => !_Grab.IsBeingGrabbed && !_Grab.IsFitting
        && (Rigidbody.IsKinematic || Rigidbody.Velocity.LengthSquared() < StableSpeedSquared);

    public bool IsLanded() => IsStable() && _Gravity.IsLanded() && (AcceptPhysics || Rigidbody.IsKinematic);

    public void RequestDelayMount() => _hasDelayMountRequest = true;
    public void SetDismountEvent(Action? dismountEvent) => DismountEvent = dismountEvent;
    public void SetObstructionCheckerEnabled(bool enabled) => _ObstructionChecker?.Enabled = enabled;
    public void EnterMap(bool isIngame) => SetObstructionCheckerEnabled(isIngame);

    public void ExitMap()
    {
        ChangeChainSoundSetting(ChainSoundType.Normal);
        SetObstructionCheckerEnabled(false);
        _lock.ReleaseAll();
    }

    public void SetDismountConstraint(FettersPlace.Constraint constraint, Vector3 direction)
    {
        PlaceState = constraint;
        if (constraint == FettersPlace.Constraint.DismountForward) DismountDirection = direction;
        else if (constraint == FettersPlace.Constraint.None) DismountDirection = Vector3.Zero;
    }

    /// <summary>Listens for the start of a ride (Floating) or the end of a grab (Falling).</summary>
    public void AddAction(State timing, Action action) => EventOf(timing) += action;
    public void RemoveAction(State timing, Action action) => EventOf(timing) -= action;

    /// <summary>Keeps the magnet from grabbing them until the hold is disposed; black mode also shows it.</summary>
    public IDisposable HoldPointing(object owner, bool blackMode = false) => _lock.Add(owner, blackMode);

    /// <summary>Takes back <see cref="DisablePointable"/>, but not the holds of others.</summary>
    public void EnablePointable() => _ownLock?.Dispose();

    public void DisablePointable(bool blackMode)
    {
        EnablePointable();
        _ownLock = HoldPointing(this, blackMode);
    }

    public void SetEmissionMode(EmissionMode mode)
    {
        if (mode == CurrentEmissionMode) return;
        CurrentEmissionMode = mode;
        OnChangeEmissionEvent?.Invoke((int)mode);
    }

    public void SetEnableKinematic(bool enable)
    {
        if (enable) Rigidbody.Reset();
        Rigidbody.IsKinematic = enable;
        Rigidbody.CollisionMode = enable ? CollisionMode.Discrete : CollisionMode.Continuous;
    }

    /// <summary>Hands the fetters to physics, with her riding, so that the stage can push or drop them.</summary>
    public void EnablePhysicsEffect(Action? onActionStart)
    {
        if (_Grab.IsBeingGrabbed || Partner.IsKidnapping) return;
        SetEnableKinematic(false);
        AcceptPhysics = true;
        RequestTransport(onActionStart);
    }

    public void DisablePhysicsEffect()
    {
        if (IsLanded()) SetEnableKinematic(true);
        AcceptPhysics = false;
    }

    public void DisableSuppression()
    {
        SetEnableKinematic(false);
        _suppressionTimer = null;
    }

    public void AddParentConstraint(Transform source, bool resetRotationOffset)
    {
        if (_ParentConstraint == null)
        {
            Log.Error("ParentConstraintを設定してください。");
            return;
        }
        var offset = resetRotationOffset ? Vector3.Zero : (source.Rotation.Inverse() * Transform.Rotation).ToEuler();
        _ParentConstraint.Sources.Add(new ConstraintSource(source) { RotationOffset = offset });
    }

    public bool CheckParentConstraint(Transform source) => _ParentConstraint?.Sources.Exists(s => s.Transform == source) == true;
    public void RemoveAllParentConstraints() => _ParentConstraint?.Sources.Clear();

    /// <summary>Forgets the rider, all requests and the place they are in.</summary>
    public void Reset()
    {
        Variables.Global.Of<SceneObject?>("FETTERS_ROOT").Value = Object;
        DropRequests();
        SetDismountConstraint(FettersPlace.Constraint.None, Vector3.Zero);
        DismountEvent = null;
        RestoreChain();
        EnablePointable();
        _Grab.SetIgnoreFitting(false);
        _absorption = null;
        _suppressionTimer = null;
        _isEndFit = _hasDelayMountRequest = InDiveInObject = AcceptPhysics = false;
        SetEmissionMode(EmissionMode.Idle);
        if (_Grab.IsBeingGrabbed) OnBeginGrab();
    }

    protected override void Wake()
    {
        _Grab.OnBeginGrab += OnBeginGrab;
        _Grab.OnEndGrab += OnEndGrab;
        _Grab.OnBeginFit += OnBeginFit;
        _Grab.OnEndFit += OnEndFit;
        Rigidbody.Teleporting += RemoveAllParentConstraints;
        _DiveInObjectDispatcher?.TriggerEnterListener += (other, _) => OnDiveInContact(other, isInside: true);
        _DiveInObjectDispatcher?.TriggerExitListener += (other, _) => OnDiveInContact(other, isInside: false);
        _defaultConstraints = Rigidbody.Freeze;
        Variables.Global.Of<SceneObject?>("FETTERS_ROOT").Value = Object;
        _chainAnchor = _ConnectedChainJoint?.ConnectedBody;
    }

    protected override void Start() => Player.Instance.AddIgnorePointerCollider(_PartnerMountCollider);

    protected override void OnDestroy()
    {
        if (Player.IsExists) Player.Instance.RemoveIgnorePointerCollider(_PartnerMountCollider);
    }

    protected override void Step()
    {
        _lock.Update();
        if (CurrentState == State.Floating) StepFloating();
        else StepFalling();
        LetHerGetOff();
    }

    ref Action? EventOf(State timing) => ref timing == State.Floating ? ref _floatingEvent : ref _fallingEvent;

    void StepFalling()
    {
        // A place takes the fetters also while the player stands on it.
        var isInPlace = _Grab.IsFitting || _isEndFit;
        _IgnoreCollisionController?._IgnorePlayerCollision = isInPlace && !Rigidbody.IsKinematic
            && (Transform.Position - Player.Instance.Transform.Position).Flat().Length() < PlayerReachMetres;
        if (!isInPlace && !Rigidbody.IsKinematic && !IsBeingAbsorbed && _mount == null && _rollOff.Step()) _stillSeconds = 0;
        var isStill = _Gravity.IsLanded() && IsStable() && !AcceptPhysics && !IsBeingAbsorbed;
        _stillSeconds = isStill ? _stillSeconds + Clock.Delta : 0;
        if (_stillSeconds < RestSeconds) return;
        SetEnableKinematic(true);
        SetEmissionMode(EmissionMode.Idle);
    }

    void StepFloating()
    {
        _stillSeconds = 0;
        if (!Partner.GameHealth.IsAlive()) return;
        if (IsMountedPartner)
        {
            if (!IsTransportRequested) StartMount(null);
            return;
        }
        _delayMountTimer += Clock.Delta;
        if (IsMountDelaying) return;
        Suppress();
        if (!IsTransportRequested) StartMount(null);
    }

    /// <summary>Holds the fetters just above the ground, so that the player can't drag her along by the chain.</summary>
    void Suppress()
    {
        if (_suppressionTimer is not { } seconds)
        {
            SetEnableKinematic(true);
            Player.Instance.SetTetherUnbreakable(_Grab);
            // Grabbed again in the air, they go on from where they are.
            seconds = SuppressionTime
                * Maths.Clamp01((Transform.Position.Y - _Gravity.LandPoint.Y) / MathF.Max(_SuppressionHeightLimit, 0.01f));
        }
        seconds += Clock.Delta;
        _suppressionTimer = seconds;
        Transform.Position = _Gravity.LandPoint + Vector3.UnitY * Maths.Lerp(0, _SuppressionHeightLimit, seconds / SuppressionTime);
    }

    void OnBeginGrab()
    {
        if (IsBeingAbsorbed) return;
        _suppressionTimer = null;
        if (!_hasDelayMountRequest) SetEnableKinematic(false);
        if (CurrentEmissionMode != EmissionMode.Break) SetEmissionMode(EmissionMode.Move);
        _isEndFit = AcceptPhysics = false;
    }

    void OnEndGrab()
    {
        if (IsBeingAbsorbed) return;
        _fallingEvent?.Invoke();
        _Gravity.EnableGravitySettings();
        DisableSuppression();
        var wasTapped = IsMountDelaying;
        _hasDelayMountRequest = false;
        _delayMountTimer = 0;
        if (wasTapped) DismountEvent?.Invoke();
    }

    void OnBeginFit()
    {
        if (!IsMountedPartner && !_Grab.IsBeingGrabbed) RequestTransport(null);
    }

    void OnEndFit()
    {
        // A grab that interrupts the fit has already decided whether they are pinned.
        if (_Grab.IsBeingGrabbed) return;
        SetEnableKinematic(false);
        _isEndFit = true;
    }

    void OnDiveInContact(Collider other, bool isInside)
    {
        if (other.Get<DiveInObject>() == null) return;
        if (isInside && !InDiveInObject) DiveStartPosition = Transform.Position;
        InDiveInObject = isInside;
    }
}
