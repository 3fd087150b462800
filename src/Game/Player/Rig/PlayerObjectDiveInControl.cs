namespace Game;

/// <summary>
/// Notices when the player's head comes into a wall or a character. The thing is hidden, the view turns black,
/// and out of a wall the way back leads through where the head came in.
/// </summary>
public sealed partial class PlayerObjectDiveInControl : Component
{
    /// <summary>So far from the entry point, in metres, the head may leave a thing that stands.</summary>
    const float DiveOutToleranceDist = 0.4f;

    sealed class CollisionInfo(Collider collider, DiveInObject diveInObject)
    {
        public readonly Collider Collider = collider;
        public readonly DiveInObject DiveInObject = diveInObject;
        public required Vector3 EntryPoint;
        public bool IsDynamicObject = diveInObject.IsDynamicObject, IsInside = true;

        public bool IsGone => !Collider.IsActiveAndEnabled;
    }

    /// <summary>The head itself.</summary>
    public Collider _Collider = null!;
    public bool _IgnoreYDistOnDiveOut = true;

    readonly List<CollisionInfo> _others = [];
    CollisionInfo? _current;
    Vector3 _previousPos;

    public Collider Collider => _Collider;
    public bool IsInsideObject => _current != null;
    public bool IsInsideStaticObject => _current is { IsDynamicObject: false };

    /// <summary>As if the head were nowhere.</summary>
    public void Reset()
    {
        ClearOtherCollisions();
        ExitCurrentCollision();
    }

    public void ClearOtherCollisions()
    {
        foreach (var other in _others) Show(other);
        _others.Clear();
    }

    /// <summary>Leaves the thing that the head is in, maybe for another one that it is in as well.</summary>
    public void ExitCurrentCollision()
    {
        var left = _current;
        _current = null;
        if (left != null) Show(left);
        if (_others.Count == 0)
        {
            HideBlackBox();
            return;
        }
        _current = _others[0];
        _others.RemoveAt(0);
        if (_current.IsDynamicObject != (left?.IsDynamicObject ?? false)) ShowBlackBox(_current);
    }

    protected override void Wake() => HideBlackBox();
    protected override void OnEnable() => _previousPos = Transform.Position;
    protected override void OnDisable() => Reset();

    protected override void OnTriggerEnter(Collider other)
    {
        if (!Enabled || other.Object.Get<DiveInObject>() is not { Enabled: true } thing) return;
        if (_current == null) Enter(other, thing);
        else if (_current.Collider == other) Return(_current);
        else if (_others.Find(o => o.Collider == other) is { } known) known.EntryPoint = _current.EntryPoint;
        else
        {
            _others.Add(new CollisionInfo(other, thing) { EntryPoint = _current.EntryPoint });
            thing.SetRenderersEnabled(false);
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (!Enabled || _current == null) return;
        if (_current.Collider == other)
        {
            TryLeave(_current);
            return;
        }
        if (_others.Find(o => o.Collider == other) is not { } known) return;
        Show(known);
        _others.Remove(known);
    }

    protected override void Step()
    {
        if (_current is { IsGone: true }) ExitCurrentCollision();
        else if (_current is { IsInside: false }) TryLeave(_current);

        if (_current == null) _previousPos = Transform.Position;
        else if (!_current.IsDynamicObject) PointBack(_current);
    }

    void Enter(Collider other, DiveInObject thing)
    {
        if (!Physics.Penetration(_Collider, other, out _, out _))
        {
            Log.Warning($"Colliderが重なってない {Describe(other)} {Describe(_Collider)}");
            return;
        }
        _current = new CollisionInfo(other, thing) { EntryPoint = _previousPos };
        thing.SetRenderersEnabled(false);
        ShowBlackBox(_current);

        static string Describe(Collider it) => $"[{it.Name} Pos {it.Transform.Position:F3} Rot {it.Transform.Euler:F3}]";
    }

    /// <summary>Back in before it could leave. A thing that has moved over the entry point moves that as well.</summary>
    void Return(CollisionInfo thing)
    {
        thing.IsInside = true;
        if (Vector3.DistanceSquared(thing.Collider.ClosestPoint(thing.EntryPoint), thing.EntryPoint) < 1e-10f) thing.EntryPoint = Transform.Position;
    }

    /// <summary>Out of what stands only near the entry point, unless the player's place has come along over valid ground.</summary>
    void TryLeave(CollisionInfo thing)
    {
        thing.IsInside = false;
        var way = Transform.Position - thing.EntryPoint;
        if (_IgnoreYDistOnDiveOut) way = way.Flat();
        var hasFollowed = Player.Instance.MoveByCamera is { Enabled: true, IsPositionValid: true };
        if (thing.IsDynamicObject || hasFollowed || way.Length() <= DiveOutToleranceDist) ExitCurrentCollision();
    }

    static void Show(CollisionInfo thing) => thing.DiveInObject.Alive()?.SetRenderersEnabled(true);
}
