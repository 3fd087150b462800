namespace Game;

/// <summary>An object that the magnet can grab and carry.</summary>
public sealed partial class Grabbable : Pointable
{
    public Body _Rigidbody = null!;

    /// <summary>Active only during a grab.</summary>
    public Collider? _OnGrabCollider;

    public Renderer[] _EmitRenderers = [];
    public bool _EmissionEnabled = true;
    public RigidbodyParams _RigidbodyOnGrabParams = new();

    /// <summary>Tether settings for the level-1 magnet, and for level 2 (while the partner holds the player's hand).</summary>
    public TetherParams _TetherOnGrabParams = new(), _Lv2TetherOnGrabParams = new();

    RigidbodyInfo _defaults;
    float _defaultFollowSpeed;

    public event Action? OnBeginGrab, OnEndGrab, OnBeginFit, OnEndFit;

    public Body Rigidbody => _Rigidbody;
    public Collider? OnGrabCollider => _OnGrabCollider;
    public TetherParams TetherOnGrabParams => _TetherOnGrabParams;
    public TetherParams Lv2TetherOnGrabParams => _Lv2TetherOnGrabParams;

    /// <summary>Heavy: the level-1 magnet lifts it only slightly.</summary>
    public bool IsLv2Grabbable { get; set; }

    public bool IsBeingGrabbed { get; private set; }

    /// <summary>The device holding the object.</summary>
    public HandDevice? Device { get; private set; }

    /// <summary>A socket is moving the object into position.</summary>
    public bool IsFitting { get; private set; }

    /// <summary>Sockets ignore the object.</summary>
    public bool IgnoreFitting { get; private set; }

    /// <summary>Extra yaw in degrees applied when the object is fitted.</summary>
    public float FitRotationYOffset { get; set; }

    /// <summary>The push or pull that the magnet applies this frame.</summary>
    public Vector3 CurrentMagnetMotionVector { get; private set; }

    /// <summary>Grabbing leaves the body's constraints unchanged.</summary>
    public bool IsLockConstraints { get; private set; }

    public void ChangeGrabbableLv(bool isLv2) => IsLv2Grabbable = isLv2;
    public void SetCurrentMagnetMotionVector(Vector3 vector) => CurrentMagnetMotionVector = vector;
    public void SetMagnetFollowSpeed(float speed) => _TetherOnGrabParams.MagnetFollowSpeed = speed;
    public void RevertMagnetFollowSpeed() => SetMagnetFollowSpeed(_defaultFollowSpeed);
    public void SetLockConstraints(bool isLock) => IsLockConstraints = isLock;
    public void SetIgnoreFitting(bool ignore) => IgnoreFitting = ignore;

    /// <summary>Called by the control action before it creates the tether.</summary>
    public void BeginGrab(HandDevice device)
    {
        Log.Info($"BeginGrab [{Name}]");
        IsBeingGrabbed = true;
        Device = device;
        OnBeginGrab?.Invoke();
        // A listener may have ended the grab already.
        if (!IsBeingGrabbed) return;

        _Rigidbody.Mass = _defaults.Mass * _RigidbodyOnGrabParams.MassScale;
        _Rigidbody.Drag = _RigidbodyOnGrabParams.Drag;
        _Rigidbody.AngularDrag = _RigidbodyOnGrabParams.AngularDrag;
        if (!IsLockConstraints) _Rigidbody.Freeze = _defaults.Constraints | Freeze.Rotation;
        UpdateEmission();
        _OnGrabCollider?.Object.SetActive(true);
    }

    /// <summary>Called by the control action after it has destroyed the tether.</summary>
    public void EndGrab()
    {
        Log.Info($"EndGrab [{Name}]");
        IsBeingGrabbed = false;
        Device = null;
        _OnGrabCollider?.Object.SetActive(false);
        if (!IsLockConstraints) _defaults.Write(_Rigidbody);
        CurrentMagnetMotionVector = Vector3.Zero;
        EndContacts();
        _Rigidbody.WakeFromSleep();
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
        _Rigidbody.Teleporting += BreakGrab;
        _defaults = RigidbodyInfo.Read(_Rigidbody);
        _defaultFollowSpeed = _TetherOnGrabParams.MagnetFollowSpeed;
    }

    /// <summary>Pooling or destroying the object ends the grab.</summary>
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
