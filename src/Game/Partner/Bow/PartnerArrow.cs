namespace Game;

/// <summary>One of the partner's arrows: in the quiver, in her hand, in flight, or stuck where it was stopped.</summary>
public sealed class PartnerArrow : Component
{
    const float TrailFadeSeconds = 0.5f;

    static readonly NameHash StopParam = "Stop";

    public PortableObject _PortableObject = null!;
    public SceneObject _ArrowModel = null!;
    public Renderer? ArrowMesh;
    public Body _Rigidbody = null!;

    /// <summary>Enabled only in flight.</summary>
    public Collider _Collider = null!;
    public Transform Tip = null!;
    public Animator _TrailEffectAnimator = null!;

    Transform? _defaultParent;
    (Transform? Target, float Power)? _pendingShot;
    Routine? _trailTimer;

    public void Attach(Transform parent, bool isOverride) => _PortableObject.Attach(parent, Vector3.Zero, Quaternion.Identity, isOverride);

    /// <summary>Sets its anchor in the quiver.</summary>
    public void SetDefaultParent(Transform anchor) => _defaultParent = anchor;

    public void ReturnDefaultParent()
    {
        if (_defaultParent.Alive() is { } anchor) Attach(anchor, isOverride: true);
    }

    public void ShowArrow(bool isShow) => _ArrowModel.SetActive(isShow);

    /// <summary>Shoots it at a target, or straight ahead without one. It flies once it has left her hand, in the next frame.</summary>
    public bool Shoot(Transform? locator, float power)
    {
        _PortableObject.Detach(worldPositionStays: true, rigidBodyOperation: PortableObject.RigidbodyOperation.KinematicOff);
        _Collider.Enabled = true;
        _Collider.Object.Layer = Const.LayerBossGimmick;
        _pendingShot = (locator, power);
        return true;
    }

    /// <summary>Ends the flight and leaves the arrow where it is.</summary>
    public void Stop()
    {
        _Rigidbody.IsKinematic = true;
        _Collider.Enabled = false;
        _TrailEffectAnimator.SetTrigger(StopParam);
        _trailTimer?.Stop();
        _trailTimer = Timers.After(this, TrailFadeSeconds, HideTrail);
    }

    /// <summary>Cancels a shot and puts the arrow back into the quiver.</summary>
    public void Reset()
    {
        _Collider.Enabled = false;
        _Collider.Object.Layer = Const.LayerDefault;
        _trailTimer?.Stop();
        HideTrail();
        _pendingShot = null;
        ReturnDefaultParent();
    }

    protected override void Wake()
    {
        HideTrail();
        _PortableObject.OnDetached += Launch;
    }

    void Launch()
    {
        if (_pendingShot is not var (target, power)) return;
        _pendingShot = null;
        if (target.Alive() is { } aim) Transform.Rotation = Maths.LookRotation(aim.Position - Transform.Position, Transform.Up);
        _Rigidbody.Velocity = _Rigidbody.AngularVelocity = Vector3.Zero;
        _Rigidbody.AddForce(Transform.Forward * power, ForceMode.Impulse);
        _TrailEffectAnimator.Object.SetActive(true);
    }

    void HideTrail() => _TrailEffectAnimator.Object.SetActive(false);
}
