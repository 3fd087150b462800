namespace Engine;

/// <summary>
/// Who touches whom. The solver tells which of the bodies that it moves have met something solid; triggers, and solid things
/// that the game alone moves, are looked for here, and only round those that have changed.
/// </summary>
sealed class ContactTracker
{
    /// <summary>
    /// So far apart, two solid things still touch: continuous detection stops a body in front of what it meets,
    /// and one that rolls loses hold for single steps.
    /// </summary>
    const float Gap = 0.02f;

    /// <summary>A trigger is not entered before it is so deep in something that the depth can be measured too.</summary>
    const float LeastDepth = 1e-4f;

    sealed class Touch(Collider a, Collider b)
    {
        public readonly Collider A = a, B = b;
        public readonly Collision ForA = new() { Own = a, Other = b }, ForB = new() { Own = b, Other = a };
        public readonly bool IsTrigger = a.IsTrigger || b.IsTrigger;
        public bool IsTold, Lasts, IsOver = true;

        /// <summary>The step in which the solver last saw it, and whether only as something to come.</summary>
        public int Seen;
        public bool IsNear;

        public void Begin(Vector3 speedOfB)
        {
            ForA.RelativeVelocity = speedOfB;
            ForB.RelativeVelocity = -speedOfB;
        }

        /// <summary>Points of earlier steps stay until there is a new one, so that whoever is told of a contact finds where it is.</summary>
        public void Add(Vector3 point, Vector3 towardsB, float depth, bool isFirst)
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

    static readonly PerGame<ContactTracker> It = new(() => new ContactTracker());
    static readonly Comparison<Touch> ByAge = (x, y) => CollisionWorld.Pair(x.A, x.B).CompareTo(CollisionWorld.Pair(y.A, y.B));

    readonly Dictionary<(int, int), Touch> _byPair = [];
    readonly List<Touch> _all = [], _ended = [];
    readonly List<(Touch Touch, ContactKind Kind)> _calls = [];
    readonly List<Part> _near = [];
    int _step = 1;
    bool _isNew;

    public static ContactTracker Here => It.Value;

    /// <summary>The solver has met two solid colliders, or sees that they will meet. The normal points from the first to the second.</summary>
    public void Meet(Collider a, Collider b, Vector3 point, Vector3 normal, float depth, Vector3 speedOfB)
    {
        if (!Hears(a) && !Hears(b)) return;
        var touch = Between(a, b);
        if (touch.IsOver) Add(touch);
        if (touch.A != a)
        {
            normal = -normal;
            speedOfB = -speedOfB;
        }

        if (touch.Seen != _step)
        {
            // What was seen coming has lost its speed by the time it touches.
            var foreseen = touch.Seen == _step - 1 && !touch.IsTold;
            touch.Begin(foreseen ? touch.ForA.RelativeVelocity : speedOfB);
            touch.IsNear = false;
            touch.Seen = _step;
        }
        if (depth < -Gap) return;
        touch.Add(point, normal, depth, isFirst: !touch.IsNear);
        touch.IsNear = true;
    }

    /// <summary>Finds what has begun and ended in this step, and tells it.</summary>
    public void Update()
    {
        var changed = CollisionWorld.Here.Changed;
        DropEnded();
        foreach (var it in changed) LookRound(it);

        // The solver has no order that two runs would share.
        if (_isNew) _all.Sort(ByAge);
        _isNew = false;
        if (changed.Exists(static it => !it.Exists)) ForgetGone();
        foreach (var it in changed) it.HasChanged = it.HasSwitched = false;
        changed.Clear();
        _step++;

        _calls.Clear();
        Collect(triggers: true);
        Collect(triggers: false);
        _ended.Clear();
        foreach (var (touch, kind) in _calls) Tell(touch, kind);
    }

    void DropEnded()
    {
        var kept = 0;
        for (var i = 0; i < _all.Count; i++)
        {
            var touch = _all[i];
            touch.Lasts = StillTouch(touch);
            if (touch.Lasts || touch.Seen == _step && !touch.IsTold)
            {
                _all[kept++] = touch;
                continue;
            }
            touch.IsOver = true;
            if (touch.IsTold) _ended.Add(touch);
        }
        _all.RemoveRange(kept, _all.Count - kept);
    }

    void Collect(bool triggers)
    {
        foreach (var touch in _ended)
        {
            if (touch.IsTrigger != triggers) continue;
            _calls.Add((touch, ContactKind.Exit));
            touch.IsTold = false;
        }
        foreach (var touch in _all)
        {
            if (touch.IsTrigger != triggers || !touch.Lasts) continue;
            _calls.Add((touch, touch.IsTold ? ContactKind.Stay : ContactKind.Enter));
            touch.IsTold = true;
        }
    }

    bool StillTouch(Touch touch)
    {
        var (a, b) = (touch.A, touch.B);
        // Switched off, it ends without a word; switched on again, it begins anew.
        if (a.HasSwitched || b.HasSwitched) touch.IsTold = false;
        if (touch.IsTrigger != (a.IsTrigger || b.IsTrigger)) return false;
        if (IsSolved(a, b)) return touch.Seen == _step && touch.IsNear || touch.IsTold && (Rests(a) && Rests(b) || Overlap(a, b, Gap));
        // What the solver only saw coming never comes once the game holds the body.
        if (!a.HasChanged && !b.HasChanged) return touch.IsTold;
        return MayMeet(a, b) && DoTouch(touch);
    }

    void LookRound(Collider it)
    {
        if (!it.IsOn || it is PlateCollider) return;

        _near.Clear();
        CollisionWorld.Here.FindNear(it, solid: it.IsTrigger || Rests(it), _near);
        foreach (var part in _near)
        {
            var other = part.Owner;
            if (IsSolved(it, other) && !(Rests(it) && Rests(other)) || AreTouching(it, other) || !MayMeet(it, other)) continue;
            if (it.IsSolid && other.IsSolid && !Hears(it) && !Hears(other)) continue;

            // Standing things that came together, as those of one scene do, have always touched.
            if (it.Body == null && other.Body == null && it.HasSwitched && other.HasSwitched) continue;

            // Most of what is near only stands there: nothing is made for it.
            if (!Overlap(it, other, it.IsTrigger || other.IsTrigger ? -LeastDepth : 0)) continue;
            var touch = Between(it, other);
            if (touch.Lasts = DoTouch(touch)) Add(touch);
        }
    }

    /// <summary>Things that touch again and again, as one that hops does, always have the same contact.</summary>
    Touch Between(Collider a, Collider b)
    {
        if (_byPair.TryGetValue(CollisionWorld.Pair(a, b), out var known) && (!known.IsOver || known.IsTrigger == (a.IsTrigger || b.IsTrigger))) return known;
        return _byPair[CollisionWorld.Pair(a, b)] = new Touch(a, b);
    }

    bool AreTouching(Collider a, Collider b) => _byPair.TryGetValue(CollisionWorld.Pair(a, b), out var touch) && !touch.IsOver;

    void Add(Touch touch)
    {
        touch.IsOver = false;
        _isNew = true;
        _all.Add(touch);
    }

    void ForgetGone()
    {
        foreach (var (pair, touch) in _byPair)
            if (touch.IsOver && !(touch.A.Exists && touch.B.Exists)) _byPair.Remove(pair);
    }

    /// <summary>Whether the solver tells of this pair.</summary>
    static bool IsSolved(Collider a, Collider b) => a.IsSolid && b.IsSolid && (a.IsMovedBySolver || b.IsMovedBySolver);
    static bool Rests(Collider it) => it.Body is not { IsKinematic: false, IsSleeping: false };

    static bool MayMeet(Collider a, Collider b) =>
        a != b && a.IsOn && b.IsOn && a is not PlateCollider && b is not PlateCollider
        && Layers.Meet(a.Object.Layer, b.Object.Layer) && !CollisionWorld.Here.IsIgnored(a, b)
        && (a.Body != b.Body || a.Body == null && !a.Transform.IsBelow(b.Transform) && !b.Transform.IsBelow(a.Transform));

    static bool DoTouch(Touch touch)
    {
        if (touch.IsTrigger) return Overlap(touch.A, touch.B);
        if (!Penetrate(touch.A, touch.B, out var point, out var outward, out var depth)) return false;
        touch.Begin((touch.B.Body?.Velocity ?? Vector3.Zero) - (touch.A.Body?.Velocity ?? Vector3.Zero));
        touch.Add(point, -outward, depth, isFirst: true);
        return true;
    }

    static bool Overlap(Collider a, Collider b, float gap = 0)
    {
        foreach (var p in a.Parts)
            foreach (var q in b.Parts)
                if (p.Bounds.Grown(gap).Overlaps(q.Bounds) && p.Shape.Grown(gap).Overlaps(q.Shape)) return true;
        return false;
    }

    /// <summary>How two colliders overlap at their deepest, and the way that takes a out of b.</summary>
    public static bool Penetrate(Collider a, Collider b, out Vector3 point, out Vector3 outward, out float depth)
    {
        point = default;
        outward = default;
        depth = 0;
        a.Measure();
        b.Measure();
        var found = false;
        foreach (var p in a.Parts)
            foreach (var q in b.Parts)
            {
                if (!p.Bounds.Overlaps(q.Bounds) || !p.Shape.Penetrates(q.Shape, out var at, out var way, out var deep)) continue;
                if (found && deep <= depth) continue;
                found = true;
                point = at;
                outward = way;
                depth = deep;
            }
        return found;
    }

    /// <summary>Asked of the object of a collider and of that of its body.</summary>
    static bool Hears(Collider it) => it.Object.HearsCollisions || it.Body is { Object.HearsCollisions: true };

    /// <summary>One blow may switch off what would meet the next victim, so both sides are looked at again.</summary>
    static void Tell(Touch touch, ContactKind kind)
    {
        if (!touch.A.IsOn || !touch.B.IsOn) return;
        Tell(touch.ForA, touch.IsTrigger, kind);
        Tell(touch.ForB, touch.IsTrigger, kind);
    }

    static void Tell(Collision side, bool isTrigger, ContactKind kind)
    {
        var body = side.Own.Body?.Object;
        Tell(side.Own.Object, side, isTrigger, kind);
        if (body != null && body != side.Own.Object) Tell(body, side, isTrigger, kind);
    }

    static void Tell(SceneObject receiver, Collision side, bool isTrigger, ContactKind kind)
    {
        var components = receiver.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var it = components[i];
            if (!it.Exists) continue;
            if (isTrigger && it.Calls.Triggers) Log.Catch(static t => t.it.Touch(t.kind, t.side.Other), (it, kind, side));
            else if (!isTrigger && it.Calls.Collisions) Log.Catch(static t => t.it.Touch(t.kind, t.side), (it, kind, side));
        }
    }
}
