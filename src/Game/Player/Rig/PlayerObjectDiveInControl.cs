namespace Game;

/// <summary>
/// Detects the player's head clipping into a wall or a character, hides that object and blacks out the view. A static object can only be
/// left near the point where the head entered.
/// </summary>
public sealed partial class PlayerObjectDiveInControl : Component
{
    /// <summary>The maximum distance from the entry point at which the head may leave a static object, in metres.</summary>
    const float DiveOutToleranceDist = 0.4f;

    sealed class CollisionInfo(Collider collider, DiveInObject diveInObject)
    {
        public readonly Collider Collider = collider;
        public readonly DiveInObject DiveInObject = diveInObject;
        public required Vector3 EntryPoint;
        public bool IsDynamicObject = diveInObject.IsDynamicObject, IsInside = true;

        public bool IsGone => !Collider.IsActiveAndEnabled;
    }

    /// <summary>The head's collider.</summary>
    public Collider _Collider = null!;
    public bool _IgnoreYDistOnDiveOut = true;

    readonly List<CollisionInfo> _others = [];
    CollisionInfo? _current;
    Vector3 _previousPos;

    public Collider Collider => _Collider;
    public bool IsInsideObject => _current != null;
    public bool IsInsideStaticObject => _current is { IsDynamicObject: false };

    /// <summary>Forgets all overlaps and clears the blackout.</summary>
    public void Reset()
    {
        ClearOtherCollisions();
        ExitCurrentCollision();
    }

    public void ClearOtherCollisions()
    {
        foreach (var other in _others) ShowRenderers(other);
        _others.Clear();
    }

    /// <summary>Leaves the current object and switches to the next overlapping one, if any.</summary>
    public void ExitCurrentCollision()
    {
        var left = _current;
        _current = null;
        if (left != null) ShowRenderers(left);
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
        if (!Enabled || other.Object.Get<DiveInObject>() is not { Enabled: true } diveInObject) return;
        if (_current == null) Enter(other, diveInObject);
        else if (_current.Collider == other) Reenter(_current);
        else if (FindOther(other) is { } known) known.EntryPoint = _current.EntryPoint;
        else
        {
            _others.Add(new CollisionInfo(other, diveInObject) { EntryPoint = _current.EntryPoint });
            diveInObject.SetRenderersEnabled(false);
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
        if (FindOther(other) is not { } known) return;
        ShowRenderers(known);
        _others.Remove(known);
    }

    protected override void Step()
    {
        if (_current is { IsGone: true }) ExitCurrentCollision();
        else if (_current is { IsInside: false }) TryLeave(_current);

        if (_current == null) _previousPos = Transform.Position;
        else if (!_current.IsDynamicObject) UpdateExitIndicator(_current);
    }

    CollisionInfo? FindOther(Collider collider)
    {
        foreach (var other in _others)
            if (other.Collider == collider) return other;
        return null;
    }

    void Enter(Collider other, DiveInObject diveInObject)
    {
        if (!Physics.Penetration(_Collider, other, out _, out _))
        {
            Log.Warning($"Colliderが重なってない {Describe(other)} {Describe(_Collider)}");
            return;
        }
        _current = new CollisionInfo(other, diveInObject) { EntryPoint = _previousPos };
        diveInObject.SetRenderersEnabled(false);
        ShowBlackBox(_current);

        static string Describe(Collider it) => $"[{it.Name} Pos {it.Transform.Position:F3} Rot {it.Transform.Euler:F3}]";
    }

    /// <summary>The head re-entered before it could leave. If the object has moved over the entry point, that point is reset.</summary>
    void Reenter(CollisionInfo collision)
    {
        collision.IsInside = true;
        var distanceSquared = Vector3.DistanceSquared(collision.Collider.ClosestPoint(collision.EntryPoint), collision.EntryPoint);
        if (distanceSquared < 1e-10f) collision.EntryPoint = Transform.Position;
    }

    /// <summary>
    /// A static object can only be left near the entry point, unless the root has followed the head over walkable ground.
    /// </summary>
    void TryLeave(CollisionInfo collision)
    {
        collision.IsInside = false;
        var offset = Transform.Position - collision.EntryPoint;
        if (_IgnoreYDistOnDiveOut) offset = offset.Flat();
        var hasFollowed = Player.Instance.MoveByCamera is { Enabled: true, IsPositionValid: true };
        if (collision.IsDynamicObject || hasFollowed || offset.Length() <= DiveOutToleranceDist) ExitCurrentCollision();
    }

    static void ShowRenderers(CollisionInfo collision) => collision.DiveInObject.Alive()?.SetRenderersEnabled(true);
}
