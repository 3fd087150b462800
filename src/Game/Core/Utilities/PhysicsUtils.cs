namespace Game;

/// <summary>
/// Allocation-free casts. All but <see cref="SphereCastAllNonAlloc"/> share one buffer,
/// so their results must be read before the next cast.
/// </summary>
public static class PhysicsUtils
{
    public const int RaycastHitBufferNum = 1000;

    static readonly RayHit[] RaycastResultsCache = new RayHit[RaycastHitBufferNum];

    /// <summary>Cached as a delegate, since sorting with a comparer would allocate one for every cast.</summary>
    static readonly Comparison<RayHit> ByDistance = new RaycastHitDistanceComparer().Compare;

    /// <summary>Finds the nearest hit on the given body.</summary>
    public static bool RaycastToTarget(Vector3 origin, Vector3 direction, out RayHit hitInfo, Body rigidbody, float maxDistance)
    {
        var count = Physics.RayAll(origin, direction, maxDistance, RaycastResultsCache);
        hitInfo = default;
        for (var i = 0; i < count; i++)
        {
            ref var hit = ref RaycastResultsCache[i];
            if (hit.Body == rigidbody && IsNearer(hit, hitInfo)) hitInfo = hit;
        }
        return hitInfo.Collider != null;
    }

    public static bool RaycastNonAlloc(Vector3 origin, Vector3 direction, out RayHit hitInfo, float maxDistance, int layerMask,
        QueryTriggers queryTriggerInteraction = default, Collider? fromCollider = null)
    {
        var count = Physics.RayAll(origin, direction, maxDistance, RaycastResultsCache, layerMask, queryTriggerInteraction);
        return ClosestHitResult(count, out hitInfo, fromCollider);
    }

    /// <summary>A line of zero length hits nothing.</summary>
    public static bool LinecastNonAlloc(Vector3 start, Vector3 end, out RayHit hitInfo, int layerMask,
        QueryTriggers queryTriggerInteraction = default, Collider? fromCollider = null) =>
        RaycastNonAlloc(start, end - start, out hitInfo, (end - start).Length(), layerMask, queryTriggerInteraction, fromCollider);

    /// <summary>Ignores colliders that overlap the sphere at its start.</summary>
    public static bool SphereCastNonAlloc(Vector3 origin, float radius, Vector3 direction, out RayHit hitInfo, float maxDistance,
        int layerMask, QueryTriggers queryTriggerInteraction = default, Collider? fromCollider = null)
    {
        var count = Physics.SphereAll(origin, radius, direction, maxDistance, RaycastResultsCache, layerMask, queryTriggerInteraction);
        return ClosestHitResult(count, out hitInfo, fromCollider, ignoreZeroDistanceResult: true);
    }

    /// <summary>Ignores colliders that overlap the capsule at its start.</summary>
    public static bool CapsuleCastNonAlloc(Vector3 point1, Vector3 point2, float radius, Vector3 direction, out RayHit hitInfo,
        float maxDistance, int layerMask, QueryTriggers queryTriggerInteraction = default, Collider? fromCollider = null)
    {
        var count =
            Physics.CapsuleAll(point1, point2, radius, direction, maxDistance, RaycastResultsCache, layerMask, queryTriggerInteraction);
        return ClosestHitResult(count, out hitInfo, fromCollider, ignoreZeroDistanceResult: true);
    }

    /// <summary>
    /// All hits sorted by distance, in the shared buffer.
    /// With fromCollider, hits at distance 0 and on colliders that it ignores are dropped.
    /// </summary>
    public static bool RaycastAllNonAlloc(Vector3 origin, Vector3 direction, out int hitCount, out RayHit[] results, float maxDistance,
        int layerMask, QueryTriggers queryTriggerInteraction = default, Collider? fromCollider = null)
    {
        results = RaycastResultsCache;
        hitCount = Physics.RayAll(origin, direction, maxDistance, results, layerMask, queryTriggerInteraction);
        if (fromCollider != null)
            for (var i = 0; i < hitCount;)
            {
                var isIgnored = IsZero(results[i].Distance) || Physics.IsPairIgnored(fromCollider, results[i].Collider!);
                if (isIgnored) RemoveAtSwapBack(results, ref hitCount, i);
                else i++;
            }
        results.AsSpan(0, hitCount).Sort(ByDistance);
        return hitCount > 0;
    }

    /// <summary>All hits sorted by distance, in the caller's buffer.</summary>
    public static bool SphereCastAllNonAlloc(Vector3 origin, float radius, Vector3 direction, out RayHit hitInfo, out int hitCount,
        RayHit[] results, float maxDistance, int layerMask, QueryTriggers queryTriggerInteraction = default, Collider? fromCollider = null,
        IReadOnlyList<Collider>? ignoreColliders = null)
    {
        hitCount = Physics.SphereAll(origin, radius, direction, maxDistance, results, layerMask, queryTriggerInteraction);
        if (fromCollider != null || ignoreColliders != null)
            for (var i = 0; i < hitCount;)
            {
                var collider = results[i].Collider!;
                if (fromCollider != null && Physics.IsPairIgnored(fromCollider, collider) || Contains(ignoreColliders, collider))
                {
                    RemoveAtSwapBack(results, ref hitCount, i);
                    continue;
                }
                if (IsZero(results[i].Distance)) results[i].Point = origin;
                i++;
            }
        results.AsSpan(0, hitCount).Sort(ByDistance);
        hitInfo = hitCount > 0 ? results[0] : default;
        return hitCount > 0;
    }

    /// <summary>The nearest of the first hitNum hits in the shared buffer, skipping fromCollider and colliders that it ignores.</summary>
    public static bool ClosestHitResult(int hitNum, out RayHit hitInfo, Collider? fromCollider = null,
        bool ignoreZeroDistanceResult = false)
    {
        hitInfo = default;
        for (var i = 0; i < hitNum; i++)
        {
            ref var hit = ref RaycastResultsCache[i];
            if (fromCollider != null && (hit.Collider == fromCollider || Physics.IsPairIgnored(fromCollider, hit.Collider!))) continue;
            if (ignoreZeroDistanceResult && IsZero(hit.Distance)) continue;
            if (IsNearer(hit, hitInfo)) hitInfo = hit;
        }
        return hitInfo.Collider != null;
    }

    /// <summary>The mask of layers that collide with this one, minus the excluded ones.</summary>
    public static int GetCollisionLayerMask(int layer, params ReadOnlySpan<int> excludeLayers)
    {
        var mask = Layers.CollisionMask(layer);
        foreach (var excluded in excludeLayers) mask &= ~(1 << excluded);
        return mask;
    }

    static bool IsNearer(in RayHit hit, in RayHit best) => best.Collider == null || hit.Distance < best.Distance;
    static bool IsZero(float distance) => Maths.Approximately(distance, 0);

    static void RemoveAtSwapBack(RayHit[] hits, ref int count, int index)
    {
        hits[index] = hits[--count];
        hits[count] = default;
    }

    static bool Contains(IReadOnlyList<Collider>? colliders, Collider it)
    {
        for (var i = 0; i < colliders?.Count; i++)
            if (colliders[i] == it) return true;
        return false;
    }
}

public sealed class RaycastHitDistanceComparer : IComparer<RayHit>
{
    public int Compare(RayHit hit1, RayHit hit2) => hit1.Distance.CompareTo(hit2.Distance);
}
