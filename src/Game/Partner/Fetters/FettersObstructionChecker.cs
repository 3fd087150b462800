namespace Game;

/// <summary>Shows a marker on the fetters while a wall hides them from a player who is looking their way.</summary>
public sealed class FettersObstructionChecker : Component
{
    public Grabbable _Grabbable = null!;

    /// <summary>Seconds between two line-of-sight tests.</summary>
    public float _CheckInterval = 2;

    /// <summary>The start of the line of sight, in local space.</summary>
    public Vector3 _RaycastOffset;
    public float _MaxDistance = 40;
    public int _LayerMask;
    public SceneObject _ObstructionEffectRoot = null!;

    float _cooldownTime;

    public bool IsObstructed { get; private set; }

    public bool DoObstructionCheck()
    {
        if (ReferenceResolver.GetLookTransform(ReferenceResolver.Type.Player) is not { } eyes) return false;
        var origin = Transform.PointToWorld(_RaycastOffset);
        var toEyes = eyes.Position - origin;
        return toEyes.Length() <= _MaxDistance && Vector3.Dot(eyes.Forward, toEyes) <= 0
            && PhysicsUtils.LinecastNonAlloc(origin, eyes.Position, out var hit, _LayerMask, QueryTriggers.Ignore)
            && !GameUtils.IsPlayerHitGroupLayer(hit.Collider!.Object.Layer);
    }

    protected override void Start()
    {
        SetObstructed(false);
        _cooldownTime = _CheckInterval;
    }

    protected override void Step()
    {
        var canBeGrabbed = _Grabbable.IsEnabled && !_Grabbable.IsBeingGrabbed;
        _cooldownTime -= Clock.Delta;
        if (_cooldownTime > 0 && (canBeGrabbed || !IsObstructed)) return;
        SetObstructed(canBeGrabbed && DoObstructionCheck());
        _cooldownTime = _CheckInterval;
    }

    protected override void OnDisable() => SetObstructed(false);

    void SetObstructed(bool isObstructed)
    {
        IsObstructed = isObstructed;
        _ObstructionEffectRoot.SetActive(isObstructed);
    }
}
