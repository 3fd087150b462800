namespace Engine;

/// <summary>What a cast or an overlap asks for.</summary>
readonly record struct Filter(int Mask, QueryTriggers Triggers, Collider? Source)
{
    public bool WithTriggers => Triggers == QueryTriggers.Collide;

    public bool Takes(Collider it)
    {
        if ((Mask & 1 << it.Object.Layer) == 0 || !it.Exists) return false;
        if (Source == null) return true;
        return it != Source && !CollisionWorld.Here.IsIgnored(it, Source) && (Source.Body == null || it.Body != Source.Body);
    }
}

/// <summary>All colliders of the game as they stand now. Who has changed takes its new place before the next question.</summary>
sealed class CollisionWorld
{
    const float Farthest = 1e5f;

    static readonly PerGame<CollisionWorld> It = new(() => new CollisionWorld());

    readonly BoxTree<Part> _solid = new(), _triggers = new();
    readonly List<Collider> _waiting = [];
    readonly HashSet<(int, int)> _ignored = [];
    readonly List<Part> _near = [];

    public static CollisionWorld Here => It.Value;

    /// <summary>Those that have changed since the last physics step.</summary>
    public List<Collider> Changed { get; } = [];

    public void Note(Collider it)
    {
        if (!it.IsWaiting) _waiting.Add(it);
        if (!it.HasChanged) Changed.Add(it);
        it.IsWaiting = it.HasChanged = true;
    }

    public void Ignore(Collider a, Collider b, bool ignore)
    {
        if (!(ignore ? _ignored.Add(Pair(a, b)) : _ignored.Remove(Pair(a, b)))) return;
        a.Change();
        b.Change();
        // Or what rests on the other would go on doing so.
        a.Solid?.It.ClearContactCache();
        b.Solid?.It.ClearContactCache();
    }

    public bool IsIgnored(Collider a, Collider b) => _ignored.Count > 0 && _ignored.Contains(Pair(a, b));

    public static (int, int) Pair(Collider a, Collider b) => a.Serial < b.Serial ? (a.Serial, b.Serial) : (b.Serial, a.Serial);

    /// <summary>Gives all that have changed their place.</summary>
    public void Settle()
    {
        var held = 0;
        for (var i = 0; i < _waiting.Count; i++)
        {
            var it = _waiting[i];
            if (it.Object.Held)
            {
                _waiting[held++] = it;
                continue;
            }
            it.IsWaiting = false;
            it.Measure();
            var tree = !it.IsOn ? null : it.IsTrigger ? _triggers : _solid;
            foreach (var part in it.Parts) part.PutInto(tree);
        }
        _waiting.RemoveRange(held, _waiting.Count - held);
    }

    /// <summary>Sends a shape along a way; a mere point goes as a ray. One hit for each collider, or the nearest alone.</summary>
    public int Cast(in Shape probe, Vector3 direction, float distance, Span<RayHit> hits, bool nearest, in Filter filter)
    {
        direction = direction.Normal();
        if (direction == Vector3.Zero || !(distance >= 0)) return 0;

        var isRay = probe is { Radius: 0, Corners: null } && probe.Half == Vector3.Zero;
        var reach = MathF.Min(distance, Farthest);
        Settle();
        _near.Clear();
        var half = probe.Bounds.Size / 2;
        _solid.Find(probe.Center, direction * reach, half, _near);
        if (filter.WithTriggers) _triggers.Find(probe.Center, direction * reach, half, _near);

        var count = 0;
        foreach (var part in _near)
        {
            if (!filter.Takes(part.Owner) || !isRay && part.Owner is PlateCollider) continue;

            var hit = new RayHit { Collider = part.Owner };
            if (isRay)
            {
                if (!part.Shape.Ray(probe.Center, direction, reach, out hit.Distance, out hit.Normal)) continue;
                hit.Point = probe.Center + direction * hit.Distance;
            }
            else if (!probe.Sweep(part.Shape, direction, reach, out hit.Distance, out hit.Point, out hit.Normal)) continue;

            var slot = nearest ? 0 : SlotOf(part, hits[..count]);
            if (slot < count && hits[slot].Distance <= hit.Distance || slot == hits.Length) continue;
            hits[slot] = hit;
            count = Math.Max(count, slot + 1);
        }
        return count;
    }

    public int Overlap(in Shape probe, Span<Collider?> found, in Filter filter)
    {
        Settle();
        _near.Clear();
        _solid.Find(probe.Bounds, _near);
        if (filter.WithTriggers) _triggers.Find(probe.Bounds, _near);

        var count = 0;
        foreach (var part in _near)
        {
            if (count == found.Length) break;
            if (!filter.Takes(part.Owner) || part.Owner is PlateCollider) continue;
            if (part.Owner.Parts.Length > 1 && found[..count].Contains(part.Owner)) continue;
            if (probe.Overlaps(part.Shape)) found[count++] = part.Owner;
        }
        return count;
    }

    /// <summary>The parts whose boxes may touch that of a collider: those of triggers and, if asked, of what is solid.</summary>
    public void FindNear(Collider it, bool solid, List<Part> found)
    {
        _triggers.Find(it.Bounds, found);
        if (solid) _solid.Find(it.Bounds, found);
    }

    /// <summary>Where to put a hit: many parts of one collider share a slot.</summary>
    static int SlotOf(Part part, ReadOnlySpan<RayHit> hits)
    {
        if (part.Owner.Parts.Length > 1)
            for (var i = 0; i < hits.Length; i++)
                if (hits[i].Collider == part.Owner) return i;
        return hits.Length;
    }
}
