namespace Game;

/// <summary>Something that the magnet can take hold of, carry and let go.</summary>
public sealed partial class Grabbable : Pointable
{
    public Body _Rigidbody = null!;

    /// <summary>Takes part only while it is held.</summary>
    public Collider? _OnGrabCollider;

    public Renderer[] _EmitRenderers = [];
    public bool _EmissionEnabled = true;
    public RigidbodyParams _RigidbodyOnGrabParams = new();

    /// <summary>How the magnet holds it: alone, and while the partner holds the player's hand.</summary>
    public TetherParams _TetherOnGrabParams = new(), _Lv2TetherOnGrabParams = new();

    RigidbodyInfo _defaults;
    float _defaultFollowSpeed;

    public event Action? OnBeginGrab, OnEndGrab, OnBeginFit, OnEndFit;

    public Body Rigidbody => _Rigidbody;
    public Collider? OnGrabCollider => _OnGrabCollider;
    public TetherParams TetherOnGrabParams => _TetherOnGrabParams;
    public TetherParams Lv2TetherOnGrabParams => _Lv2TetherOnGrabParams;

    /// <summary>Too heavy for the magnet alone: it only comes a little off the ground.</summary>
    public bool IsLv2Grabbable { get; set; }

    public bool IsBeingGrabbed { get; private set; }

    /// <summary>The hand that holds it.</summary>
    public HandDevice? Device { get; private set; }

    /// <summary>A receptacle is drawing it into place.</summary>
    public bool IsFitting { get; private set; }

    /// <summary>Receptacles leave it alone.</summary>
    public bool IgnoreFitting { get; private set; }

    /// <summary>Degrees that it is turned further when a receptacle takes it.</summary>
    public float FitRotationYOffset { get; set; }

    /// <summary>How the hand pushes or pulls it right now.</summary>
    public Vector3 CurrentMagnetMotionVector { get; private set; }

    /// <summary>Being held doesn't change what its body may do.</summary>
    public bool IsLockConstraints { get; private set; }

    public void ChangeGrabbableLv(bool isLv2) => IsLv2Grabbable = isLv2;
    public void SetCurrentMagnetMotionVector(Vector3 vector) => CurrentMagnetMotionVector = vector;
    public void SetMagnetFollowSpeed(float speed) => _TetherOnGrabParams.MagnetFollowSpeed = speed;
    public void RevertMagnetFollowSpeed() => SetMagnetFollowSpeed(_defaultFollowSpeed);
    public void SetLockConstraints(bool isLock) => IsLockConstraints = isLock;
    public void SetIgnoreFitting(bool ignore) => IgnoreFitting = ignore;

    /// <summary>The hand calls it before it builds the tether.</summary>
    public void BeginGrab(HandDevice device)
    {
        Log.Info($"BeginGrab [{Name}]");
        IsBeingGrabbed = true;
        Device = device;
        OnBeginGrab?.Invoke();
        _Rigidbody.Mass = _defaults.Mass * _RigidbodyOnGrabParams.MassScale;
        _Rigidbody.Drag = _RigidbodyOnGrabParams.Drag;
        _Rigidbody.AngularDrag = _RigidbodyOnGrabParams.AngularDrag;
        if (!IsLockConstraints) _Rigidbody.Freeze = _defaults.Constraints | Freeze.Rotation;
        UpdateEmission();
        _OnGrabCollider?.Object.SetActive(true);
    }

    /// <summary>The hand calls it when the tether is gone.</summary>
    public void EndGrab()
    {
        Log.Info($"EndGrab [{Name}]");
        IsBeingGrabbed = false;
        Device = null;
        _OnGrabCollider?.Object.SetActive(false);
        if (!IsLockConstraints) _defaults.Write(_Rigidbody);
        CurrentMagnetMotionVector = Vector3.Zero;
        EndContacts();
        _Rigidbody.Awaken();
        OnEndGrab?.Invoke();
        UpdateEmission();
    }

    public void BeginFit()
    {
        IsFitting = true;
        OnBeginFit?.Invoke();
    }

    public void EndFit()
    {
        IsFitting = false;
        OnEndFit?.Invoke();
    }

    protected override void OnPointingChanged() => UpdateEmission();

    protected override void OnPointableDisabled()
    {
        base.OnPointableDisabled();
        BreakGrab();
    }

    protected override void Wake()
    {
        base.Wake();
        _defaults = RigidbodyInfo.Read(_Rigidbody);
        _defaultFollowSpeed = _TetherOnGrabParams.MagnetFollowSpeed;
    }

    /// <summary>What is put away, into its pool or for good, can't be held any longer.</summary>
    protected override void OnDisable() => BreakGrab();

    void BreakGrab()
    {
        if (IsBeingGrabbed && Player.IsExists) Player.Instance.ForcedEndGrab(this, playSE: true, vibrate: true, forceResetPointer: false);
    }

    void UpdateEmission()
    {
        if (!_EmissionEnabled) return;
        var isHandFree = EmissionDevice is { HoldGrabbable: null, HoldSpirit: null };
        var glow =
            IsBeingGrabbed ? 1 :
            PointingCount == 0 ? 0 :
            isHandFree ? 0.5f : 0.25f;
        foreach (var renderer in _EmitRenderers) renderer.Values.Set("_EmissionScale", glow);
    }
}
