/*
 * Resolves the target and the observers' eyes once in Enter, then tests them either once or
 * repeatedly. Without EveryFrame or a positive CheckInterval, Enter checks and finishes; otherwise
 * Step drives the checks, so the first result comes after Enter. While the target lives, each
 * Check sends one of the two events, and a single failing observer makes the result invisible.
 */
namespace Game;

/// <summary>Tests whether every listed observer sees a point: in range, inside the field of view and not occluded.</summary>
public sealed class CheckVisible : FsmAction
{
    public sealed class LookAtOwnerSetting
    {
        public ReferenceResolver.Type LookAtOwner;
        public Var<float> MaxDistance = 10;
    }

    // Half-angles of the field of view sideways, up and down, in degrees.
    const float AzimuthRange = 100, ElevationRange = 60, DepressionRange = 70;

    public OwnerOr Target;
    public Var<Vector3> TargetOffsetPos;
    public Axes OffsetSpace;

    /// <summary>Colliders that do not count as occluders.</summary>
    public Collider[] TargetColliders = [];
    public LookAtOwnerSetting[] LookAtOwners = [new()];
    [Names(Named.Event)] public string? VisibleEvent, InvisibleEvent;
    public bool EveryFrame;
    public Var<float> CheckInterval;

    readonly List<(Transform Eyes, float MaxDistance)> _owners = [];
    readonly RayHit[] _hits = new RayHit[64];
    Transform? _target;
    Collider? _collider;
    int _mask;
    float _timer;

    public override bool NeverFinishes => EveryFrame || CheckInterval.Value > 0;

    public override void Enter()
    {
        _mask = 1 << Const.LayerDefault | 1 << Const.LayerPointable;
        _timer = 0;
        _target = Target.Of(this)?.Transform;
        _collider = _target?.Object.Get<Collider>();
        _owners.Clear();
        foreach (var owner in LookAtOwners)
        {
            // One unresolved observer ends the action without an event, since dropping it would
            // let the others report the point visible on their own.
            if (ReferenceResolver.GetLookTransform(owner.LookAtOwner) is { } eyes) _owners.Add((eyes, owner.MaxDistance.Value));
            else
            {
                Log.Error($"LookAtOwner取得不能: {owner.LookAtOwner}");
                Finish();
                return;
            }
        }
        if (EveryFrame || CheckInterval.Value > 0) return;
        Check();
        Finish();
    }

    public override void Step()
    {
        _timer += Clock.Delta;
        if (!EveryFrame && _timer < CheckInterval.Value) return;
        _timer = 0;
        Check();
    }

    void Check()
    {
        if (_target.Alive() is not { } target) return;
        var point = OffsetSpace == Axes.Self ? target.PointToWorld(TargetOffsetPos.Value) : target.Position + TargetOffsetPos.Value;
        var isVisible = true;
        // A destroyed observer counts as one that cannot see. After the first failure the
        // remaining rays are skipped; with no observers the result stays visible.
        foreach (var (eyes, maxDistance) in _owners) isVisible = isVisible && eyes.IsAlive && IsVisible(point, eyes, maxDistance);
        Send(isVisible ? VisibleEvent : InvisibleEvent);
    }

    bool IsVisible(Vector3 point, Transform eyes, float maxDistance)
    {
        var toPoint = point - eyes.Position;
        var horizontal = toPoint.Flat();
        // A point straight above or below has no horizontal direction to measure angles from, so
        // it counts as unseen.
        if (Maths.Approximately(toPoint.X, 0) && Maths.Approximately(toPoint.Z, 0) || toPoint.Length() > maxDistance) return false;
        if (Maths.Angle(eyes.Forward, horizontal) >= AzimuthRange) return false;
        // A point 1 ahead and 2 up lies at about 63 degrees, beyond 60, and fails; 2 down gives
        // the same angle, under 70, and passes.
        if (Maths.Angle(toPoint, horizontal) >= (toPoint.Y > 0 ? ElevationRange : DepressionRange)) return false;

        // The ray runs from the point back to the eyes and stops there, so only colliders between
        // the two can block.
        var count = Physics.RayAll(point, -toPoint, toPoint.Length(), _hits, _mask);
        for (var i = 0; i < count; i++)
            if (_hits[i].Collider is var hit && hit != _collider && Array.IndexOf(TargetColliders, hit) < 0) return false;
        return true;
    }
}
