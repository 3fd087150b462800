namespace Engine;

/// <summary>Selects the colliders that a cast or overlap query reports.</summary>
readonly record struct QueryFilter(int Mask, QueryTriggers Triggers, Collider? Source)
{
    public bool WithTriggers => Triggers == QueryTriggers.Collide;

    public bool Accepts(Collider collider)
    {
        if ((Mask & 1 << collider.Object.Layer) == 0 || !collider.Exists) return false;
        if (Source == null) return true;
        return collider != Source && !collider.Ignores(Source) && (Source.Body == null || collider.Body != Source.Body);
    }
}

/// <summary>The broad phase and queries over all colliders. Changed colliders are updated lazily, before the next query.</summary>
sealed class CollisionWorld
{
    const float MaxCastMetres = 1e5f;

    static readonly PerGame<CollisionWorld> Current = new(() => new CollisionWorld());

    readonly AabbTree<ColliderPart> _solid = new(), _triggers = new();
    readonly List<Collider> _queued = [];
    readonly List<ColliderPart> _candidates = [];

    public static CollisionWorld Instance => Current.Value;

    /// <summary>Colliders that changed since the last physics step.</summary>
    public List<Collider> Changed { get; } = [];

    public void MarkChanged(Collider collider)
    {
        if (!collider.IsQueued) _queued.Add(collider);
        if (!collider.HasChanged) Changed.Add(collider);
        collider.IsQueued = collider.HasChanged = true;
    }

    /// <summary>Updates the trees for all changed colliders.</summary>
    public void SyncTrees()
    {
        var held = 0;
        for (var i = 0; i < _queued.Count; i++)
        {
            var collider = _queued[i];
            if (collider.Object.IsBeingBuilt)
            {
                _queued[held++] = collider;
                continue;
            }
            collider.IsQueued = false;
            collider.UpdateIfDirty();
            var tree = !collider.IsInWorld ? null : collider.IsTrigger ? _triggers : _solid;
            foreach (var part in collider.Parts) part.SetTree(tree);
        }
        _queued.RemoveRange(held, _queued.Count - held);
    }

    /// <summary>Sweeps a shape, or casts a ray if the shape is a point. Writes one hit per collider, or only the nearest.</summary>
    public int Cast(in Shape probe, Vector3 direction, float distance, Span<RayHit> hits, bool nearest, in QueryFilter filter)
    {
        direction = direction.Normalized();
        if (direction == Vector3.Zero || !(distance >= 0)) return 0;

        var isRay = probe is { Radius: 0, Corners: null } && probe.HalfSize == Vector3.Zero;
        var reach = MathF.Min(distance, MaxCastMetres);
        SyncTrees();
        _candidates.Clear();
        var half = probe.Bounds.Size / 2;
        _solid.Find(probe.Center, direction * reach, half, _candidates);
        if (filter.WithTriggers) _triggers.Find(probe.Center, direction * reach, half, _candidates);

        var count = 0;
        foreach (var part in _candidates)
        {
            if (!filter.Accepts(part.Owner) || !isRay && part.Owner is PlateCollider) continue;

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

    public int Overlap(in Shape probe, Span<Collider?> found, in QueryFilter filter)
    {
        SyncTrees();
        _candidates.Clear();
        _solid.Find(probe.Bounds, _candidates);
        if (filter.WithTriggers) _triggers.Find(probe.Bounds, _candidates);

        var count = 0;
        foreach (var part in _candidates)
        {
            if (count == found.Length) break;
            if (!filter.Accepts(part.Owner) || part.Owner is PlateCollider) continue;
            if (part.Owner.Parts.Length > 1 && found[..count].Contains(part.Owner)) continue;
            if (probe.Overlaps(part.Shape)) found[count++] = part.Owner;
        }
        return count;
    }

    /// <summary>Finds the trigger parts, and optionally the solid parts, whose boxes overlap a collider's bounds.</summary>
    public void FindNear(Collider collider, bool solid, List<ColliderPart> found)
    {
        _triggers.Find(collider.Bounds, found);
        if (solid) _solid.Find(collider.Bounds, found);
    }

    /// <summary>The index to write a hit to. All parts of a collider share one slot.</summary>
    static int SlotOf(ColliderPart part, ReadOnlySpan<RayHit> hits)
    {
        if (part.Owner.Parts.Length > 1)
            for (var i = 0; i < hits.Length; i++)
                if (hits[i].Collider == part.Owner) return i;
        return hits.Length;
    }
}
