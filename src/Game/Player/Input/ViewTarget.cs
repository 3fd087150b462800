namespace Game;

/// <summary>What lies in the centre of the desktop player's view: the point that both hands aim at.</summary>
/// <param name="Point">In world space.</param>
/// <param name="Collider">Null when the view is on the sky.</param>
readonly record struct ViewTarget(Vector3 Point, Collider? Collider)
{
    public const float MaxDistanceMetres = 40;

    /// <summary>
    /// A pointable this near to the view ray counts as hit. It is wider than a hand's ray, so the eyes miss nothing that it finds.
    /// </summary>
    const float AssistRadiusMetres = 0.07f;

    /// <summary>How far the point is moved from a grazed edge towards the target's centre.</summary>
    const float AssistInsetMetres = 0.05f;

    /// <summary>Pointing at the partner means her fetters while she hides them and they lie this near to the view ray.</summary>
    const float HiddenFettersDegrees = 12;

    static readonly RayHit[] Hits = new RayHit[64];

    /// <summary>Something that a click operates, takes or catches.</summary>
    public bool IsPointable => Collider != null && IsOnPointable(Collider);

    /// <summary>Finds the nearest surface on the ray. Objects held by the magnet and empty chargers are ignored.</summary>
    public static ViewTarget Surface(Vector3 eyes, Vector3 direction, int layers, float maxDistance = MaxDistanceMetres)
    {
        var hit = Nearest(Hits.AsSpan(0, Physics.RayAll(eyes, direction, maxDistance, Hits, layers)));
        return new ViewTarget(eyes + direction * (hit.Collider == null ? maxDistance : hit.Distance), hit.Collider);
    }

    /// <summary>
    /// Like <see cref="Surface"/>, but prefers a pointable that the ray grazes, and fetters behind the partner. For a hand with a spirit,
    /// what the spirit would hit comes before a pointable that is only grazed. An empty hand also finds a charger beside the ray.
    /// </summary>
    public static ViewTarget Find(Vector3 eyes, Vector3 direction, int layers, bool isShooting = false)
    {
        if (AimAssist.Find(eyes, direction) is { } assisted) return assisted;
        var surface = Surface(eyes, direction, layers);
        var reach = Vector3.Distance(eyes, surface.Point);
        if (surface.Collider?.Object.Layer == Const.LayerPartner)
        {
            var behind = Find(eyes, direction, layers & ~(1 << Const.LayerPartner), isShooting);
            return behind.Collider?.Object.Layer == Const.LayerFetters ? behind : FettersBehindPartner(eyes, direction) ?? surface;
        }
        if (surface.IsPointable || isShooting && SpiritCollisionController.IsTarget(surface.Collider)) return surface;

        var grazed =
            Nearest(Hits.AsSpan(0, Physics.SphereAll(eyes, AssistRadiusMetres, direction, reach, Hits, layers)), pointablesOnly: true);
        if (grazed is { Collider: { } collider, Distance: > 0 })
            return new ViewTarget(Maths.MoveTowards(grazed.Point, collider.Bounds.Center, AssistInsetMetres), collider);
        return !isShooting && ChargerBeside(eyes, direction, reach, layers) is { } charger ? charger : surface;
    }

    /// <summary>
    /// A charger that can strengthen the spirit in one hand is easier to hit for that hand, by its wide collider. The other hand then aims
    /// at the charger itself, so that a click of either one uses it.
    /// </summary>
    static ViewTarget? ChargerBeside(Vector3 eyes, Vector3 direction, float reach, int layers)
    {
        var count = Physics.SphereAll(eyes, HandPointer.PointerRadius, direction, reach, Hits, 1 << Const.LayerChargerLv2);
        var wide = Nearest(Hits.AsSpan(0, count));
        if (wide is not { Distance: > 0 } || wide.Collider?.Object.GetInParents<Charger>()?.Lv1Collider is not { } core) return null;
        var point = Maths.MoveTowards(core.ClosestPoint(wide.Point), core.Bounds.Center, AssistInsetMetres);
        return Surface(eyes, (point - eyes).Normalized(), layers).Collider == core ? new ViewTarget(point, core) : null;
    }

    /// <summary>
    /// Where a spirit must be aimed to meet a moving mob that the view is on. A player who aims ahead on his own gets no help.
    /// </summary>
    public Vector3 MeetingPoint(Vector3 eyes, Vector3 direction, float spiritSpeed, int layers)
    {
        if (Collider?.Object.GetInParents<Mob>() is not { IsAlive: true } mob) return Point;
        var center = mob.MeetingPoint(eyes, spiritSpeed);
        var miss = center - eyes - direction * Vector3.Dot(center - eyes, direction);
        if (miss.Length() < mob.ColliderRadius) return Point;
        // Not at a charger, before the mob or behind where it is now: the click would take its spirit.
        return Surface(eyes, (center - eyes).Normalized(), layers).Collider?.Object.GetInParents<Charger>() == null ? center : Point;
    }

    /// <summary>
    /// A player can't tell where behind her they lie. With a spirit in hand he may mean to shoot at her. Otherwise the hands point where he
    /// looks, as at her face.
    /// </summary>
    static ViewTarget? FettersBehindPartner(Vector3 eyes, Vector3 direction)
    {
        if (Array.Exists(Player.Instance.Hands, static hand => hand.HoldSpirit != null)) return null;
        var fetters = Partner.Instance.Fetters;
        if (fetters.IsMountedPartner || !fetters.Grabbable.IsEnabled) return null;
        if (fetters.Grabbable.Object.GetInChildren<Collider>() is not { } collider) return null;

        var toFetters = collider.Bounds.Center - eyes;
        var isHidden = Maths.Angle(toFetters, direction) < HiddenFettersDegrees
            && Physics.Ray(eyes, toFetters.Normalized(), out _, toFetters.Length(), 1 << Const.LayerPartner);
        return isHidden ? new ViewTarget(collider.Bounds.Center, collider) : null;
    }

    static bool IsOnPointable(Collider collider) =>
        GameUtils.IsPointableTargetLayer(collider.Object.Layer) || collider.Object.AdvancedCompareTag(Const.TagPointable);

    static RayHit Nearest(ReadOnlySpan<RayHit> hits, bool pointablesOnly = false)
    {
        RayHit nearest = default;
        foreach (ref readonly var hit in hits)
        {
            if (nearest.Collider != null && hit.Distance >= nearest.Distance) continue;
            if (IsCarried(hit.Collider!) || Charger.IsEmptyTarget(hit.Collider!)) continue;
            if (!pointablesOnly || IsOnPointable(hit.Collider!)) nearest = hit;
        }
        return nearest;
    }

    /// <summary>Whether a collider belongs to a held object, or to the partner while her fetters are held.</summary>
    static bool IsCarried(Collider collider)
    {
        if (!Player.IsExists) return false;
        foreach (var hand in Player.Instance.Hands)
        {
            if (hand.HoldGrabbable.Alive() is not { } held) continue;
            if (collider.Transform.IsSelfOrDescendantOf(held.Transform)) return true;
            if (collider.Object.Layer == Const.LayerPartner && held.Object.Layer == Const.LayerFetters) return true;
        }
        return false;
    }
}
