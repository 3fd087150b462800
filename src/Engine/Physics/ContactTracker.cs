namespace Engine;

/// <summary>
/// Tracks touching collider pairs and raises their enter, stay and exit callbacks. The solver reports solid contacts of dynamic bodies.
/// Trigger, kinematic and static contacts are detected here, only around colliders that changed.
/// </summary>
sealed class ContactTracker
{
    /// <summary>
    /// Solid colliders this far apart still count as touching: continuous detection stops a body just short of its target, and a rolling
    /// body loses contact for single steps.
    /// </summary>
    const float ContactGapMetres = 0.02f;

    /// <summary>Minimum overlap for a trigger enter, so that a penetration query in the callback succeeds.</summary>
    const float MinTriggerDepthMetres = 1e-4f;

    sealed class ContactPair(Collider a, Collider b)
    {
        public readonly Collider A = a, B = b;
        public readonly Collision ForA = new() { Own = a, Other = b }, ForB = new() { Own = b, Other = a };
        public readonly bool IsTrigger = a.IsTrigger || b.IsTrigger;

        /// <summary>Whether the enter callback has been raised.</summary>
        public bool HasEntered;
        public bool IsTouching;

        /// <summary>Whether the pair is only cached for reuse, and not in the active list.</summary>
        public bool IsInactive = true;

        /// <summary>The last step in which the solver reported the pair.</summary>
        public int LastSolverStep;

        /// <summary>Whether that report was within the contact gap, and not just a speculative contact.</summary>
        public bool IsWithinGap;

        public void SetRelativeVelocity(Vector3 relativeVelocity)
        {
            ForA.RelativeVelocity = relativeVelocity;
            ForB.RelativeVelocity = -relativeVelocity;
        }

        /// <summary>Old points are kept until a new one arrives, so callbacks always have a contact point.</summary>
        public void AddPoint(Vector3 point, Vector3 towardsB, float depth, bool isFirst)
        {
            if (isFirst)
            {
                ForA.ClearPoints();
                ForB.ClearPoints();
            }
            ForA.Add(new ContactPoint(point, -towardsB) { Depth = depth });
            ForB.Add(new ContactPoint(point, towardsB) { Depth = depth });
        }
    }

    static readonly PerGame<ContactTracker> Current = new(() => new ContactTracker());
    static readonly Comparison<ContactPair> ByPairKey = (x, y) => PairKey(x.A, x.B).CompareTo(PairKey(y.A, y.B));

    readonly Dictionary<(int, int), ContactPair> _byPair = [];
    readonly List<ContactPair> _active = [], _ended = [];
    readonly List<(ContactPair Pair, ContactKind Kind)> _calls = [];
    readonly List<ColliderPart> _candidates = [];
    int _step = 1;
    bool _needsSort;

    public static ContactTracker Instance => Current.Value;

    /// <summary>Records an actual or speculative contact from the solver. The normal points from a to b.</summary>
    public void AddSolverContact(Collider a, Collider b, Vector3 point, Vector3 normal, float depth, Vector3 relativeVelocity)
    {
        if (!HasListener(a) && !HasListener(b)) return;
        var pair = GetPair(a, b);
        if (pair.IsInactive) Add(pair);
        if (pair.A != a)
        {
            normal = -normal;
            relativeVelocity = -relativeVelocity;
        }

        if (pair.LastSolverStep != _step)
        {
            // After a speculative contact the solver has already slowed the body, so keep the earlier impact velocity.
            var wasSpeculative = pair.LastSolverStep == _step - 1 && !pair.HasEntered;
            pair.SetRelativeVelocity(wasSpeculative ? pair.ForA.RelativeVelocity : relativeVelocity);
            pair.IsWithinGap = false;
            pair.LastSolverStep = _step;
        }
        if (depth < -ContactGapMetres) return;
        pair.AddPoint(point, normal, depth, isFirst: !pair.IsWithinGap);
        pair.IsWithinGap = true;
    }

    /// <summary>Finds the contacts that began or ended in this step and raises the callbacks.</summary>
    public void Update()
    {
        var changed = CollisionWorld.Instance.Changed;
        DropEnded();
        foreach (var collider in changed) FindNewContacts(collider);

        // The solver reports contacts in no fixed order; sort them for determinism.
        if (_needsSort) _active.Sort(ByPairKey);
        _needsSort = false;
        if (changed.Exists(static collider => !collider.Exists)) RemoveDestroyedPairs();
        foreach (var collider in changed) collider.HasChanged = collider.WasToggled = false;
        changed.Clear();
        _step++;

        _calls.Clear();
        QueueCallbacks(triggers: true);
        QueueCallbacks(triggers: false);
        _ended.Clear();
        foreach (var (pair, kind) in _calls) Dispatch(pair, kind);
    }

    void DropEnded()
    {
        var kept = 0;
        for (var i = 0; i < _active.Count; i++)
        {
            var pair = _active[i];
            pair.IsTouching = IsStillTouching(pair);
            if (pair.IsTouching || pair.LastSolverStep == _step && !pair.HasEntered)
            {
                _active[kept++] = pair;
                continue;
            }
            pair.IsInactive = true;
            if (pair.HasEntered) _ended.Add(pair);
        }
        _active.RemoveRange(kept, _active.Count - kept);
    }

    void QueueCallbacks(bool triggers)
    {
        foreach (var pair in _ended)
        {
            if (pair.IsTrigger != triggers) continue;
            _calls.Add((pair, ContactKind.Exit));
            pair.HasEntered = false;
        }
        foreach (var pair in _active)
        {
            if (pair.IsTrigger != triggers || !pair.IsTouching) continue;
            _calls.Add((pair, pair.HasEntered ? ContactKind.Stay : ContactKind.Enter));
            pair.HasEntered = true;
        }
    }

    bool IsStillTouching(ContactPair pair)
    {
        var a = pair.A;
        var b = pair.B;
        // Disabling a collider ends its contacts without an exit callback; enabling it again raises a new enter.
        if (a.WasToggled || b.WasToggled) pair.HasEntered = false;
        if (pair.IsTrigger != (a.IsTrigger || b.IsTrigger)) return false;
        if (IsSolverPair(a, b))
            return pair.LastSolverStep == _step && pair.IsWithinGap
                || pair.HasEntered && (IsAtRest(a) && IsAtRest(b) || Overlap(a, b, ContactGapMetres));
        // A speculative contact is dropped if the body became kinematic before touching.
        if (!a.HasChanged && !b.HasChanged) return pair.HasEntered;
        return CanCollide(a, b) && TestContact(pair);
    }

    void FindNewContacts(Collider collider)
    {
        if (!collider.IsInWorld || collider is PlateCollider) return;

        _candidates.Clear();
        CollisionWorld.Instance.FindNear(collider, solid: collider.IsTrigger || IsAtRest(collider), _candidates);
        foreach (var part in _candidates)
        {
            var other = part.Owner;
            if (IsSolverPair(collider, other) && !(IsAtRest(collider) && IsAtRest(other))) continue;
            if (AreTouching(collider, other) || !CanCollide(collider, other)) continue;
            if (collider.IsSolid && other.IsSolid && !HasListener(collider) && !HasListener(other)) continue;

            // Static colliders that were enabled together, as when a scene loads, raise no enter.
            if (collider.Body == null && other.Body == null && collider.WasToggled && other.WasToggled) continue;

            // Test for overlap first, to avoid allocating a pair for every broad-phase candidate.
            if (!Overlap(collider, other, collider.IsTrigger || other.IsTrigger ? -MinTriggerDepthMetres : 0)) continue;
            var pair = GetPair(collider, other);
            if (pair.IsTouching = TestContact(pair)) Add(pair);
        }
    }

    /// <summary>Pairs are cached, so a bouncing body allocates nothing on repeated contacts.</summary>
    ContactPair GetPair(Collider a, Collider b)
    {
        var key = PairKey(a, b);
        if (_byPair.TryGetValue(key, out var known) && (!known.IsInactive || known.IsTrigger == (a.IsTrigger || b.IsTrigger))) return known;
        return _byPair[key] = new ContactPair(a, b);
    }

    bool AreTouching(Collider a, Collider b) => _byPair.TryGetValue(PairKey(a, b), out var pair) && !pair.IsInactive;

    static (int, int) PairKey(Collider a, Collider b) => a.Serial < b.Serial ? (a.Serial, b.Serial) : (b.Serial, a.Serial);

    void Add(ContactPair pair)
    {
        pair.IsInactive = false;
        _needsSort = true;
        _active.Add(pair);
    }

    void RemoveDestroyedPairs()
    {
        foreach (var (key, pair) in _byPair)
            if (pair.IsInactive && !(pair.A.Exists && pair.B.Exists)) _byPair.Remove(key);
    }

    static bool IsSolverPair(Collider a, Collider b) => a.IsSolid && b.IsSolid && (a.IsDynamic || b.IsDynamic);
    static bool IsAtRest(Collider collider) => collider.Body is not { IsKinematic: false, IsSleeping: false };

    static bool CanCollide(Collider a, Collider b) =>
        a != b && a.IsInWorld && b.IsInWorld && a is not PlateCollider && b is not PlateCollider
        && Layers.Collide(a.Object.Layer, b.Object.Layer) && !a.Ignores(b)
        && (a.Body != b.Body || a.Body == null && !a.Transform.IsSelfOrDescendantOf(b.Transform)
        && !b.Transform.IsSelfOrDescendantOf(a.Transform));

    static bool TestContact(ContactPair pair)
    {
        if (pair.IsTrigger) return Overlap(pair.A, pair.B);
        if (!Penetrate(pair.A, pair.B, out var point, out var outward, out var depth)) return false;
        pair.SetRelativeVelocity((pair.B.Body?.Velocity ?? Vector3.Zero) - (pair.A.Body?.Velocity ?? Vector3.Zero));
        pair.AddPoint(point, -outward, depth, isFirst: true);
        return true;
    }

    static bool Overlap(Collider a, Collider b, float gap = 0)
    {
        foreach (var p in a.Parts)
            foreach (var q in b.Parts)
                if (p.Bounds.Expanded(gap).Overlaps(q.Bounds) && p.Shape.Grown(gap).Overlaps(q.Shape)) return true;
        return false;
    }

    /// <summary>Finds the deepest penetration of two colliders, and the direction that moves a out of b.</summary>
    public static bool Penetrate(Collider a, Collider b, out Vector3 point, out Vector3 outward, out float depth)
    {
        point = default;
        outward = default;
        depth = 0;
        a.UpdateIfDirty();
        b.UpdateIfDirty();
        var found = false;
        foreach (var p in a.Parts)
            foreach (var q in b.Parts)
            {
                if (!p.Bounds.Overlaps(q.Bounds)) continue;
                if (!p.Shape.Penetrates(q.Shape, out var at, out var direction, out var partDepth)) continue;
                if (found && partDepth <= depth) continue;
                found = true;
                point = at;
                outward = direction;
                depth = partDepth;
            }
        return found;
    }

    /// <summary>Whether the collider's object or its body's object has collision callbacks.</summary>
    static bool HasListener(Collider collider) =>
        collider.Object.HasCollisionCallback || collider.Body is { Object.HasCollisionCallback: true };

    /// <summary>Checks both colliders again, since an earlier callback may have disabled one (a blow that hits only one victim).</summary>
    static void Dispatch(ContactPair pair, ContactKind kind)
    {
        if (!pair.A.IsInWorld || !pair.B.IsInWorld) return;
        Dispatch(pair.ForA, pair.IsTrigger, kind);
        Dispatch(pair.ForB, pair.IsTrigger, kind);
    }

    static void Dispatch(Collision side, bool isTrigger, ContactKind kind)
    {
        var body = side.Own.Body?.Object;
        Dispatch(side.Own.Object, side, isTrigger, kind);
        if (body != null && body != side.Own.Object) Dispatch(body, side, isTrigger, kind);
    }

    static void Dispatch(SceneObject receiver, Collision side, bool isTrigger, ContactKind kind)
    {
        var components = receiver.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var it = components[i];
            if (!it.Exists) continue;
            if (isTrigger && it.Calls.Triggers) Log.Catch(static t => t.it.DispatchContact(t.kind, t.side.Other), (it, kind, side));
            else if (!isTrigger && it.Calls.Collisions) Log.Catch(static t => t.it.DispatchContact(t.kind, t.side), (it, kind, side));
        }
    }
}
