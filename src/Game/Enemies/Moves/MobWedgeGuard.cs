namespace Game;

/// <summary>
/// Lets a mob walk through a loose thing that lies against a wall. Its path doesn't give way, so it would push the thing into the wall.
/// </summary>
public sealed class MobWedgeGuard : Component
{
    /// <summary>A wall this near behind a thing stops it.</summary>
    const float WallMetres = 0.1f;

    /// <summary>How far the mob must be from a thing to collide with it again.</summary>
    const float ClearanceMetres = 0.2f;

    public Mob Mob = null!;

    readonly List<Collider> _wedged = [];

    protected override void OnCollisionStay(Collision collision)
    {
        var thing = collision.Other;
        if (thing.Body?.Get<Grabbable>() == null || _wedged.Contains(thing) || !IsAgainstWall(thing)) return;
        SetIgnored(thing, true);
        _wedged.Add(thing);
    }

    protected override void Step()
    {
        for (var i = _wedged.Count - 1; i >= 0; i--)
            if (_wedged[i].Alive() is not { } thing || IsClearOf(thing)) Release(i);
    }

    protected override void OnDisable()
    {
        for (var i = _wedged.Count - 1; i >= 0; i--) Release(i);
    }

    bool IsAgainstWall(Collider thing)
    {
        var bounds = thing.Bounds;
        var away = (bounds.Center - Transform.Position).Flat().Normalized();
        var reach = Vector3.Dot(Vector3.Abs(away), bounds.Size) / 2 + WallMetres;
        return Physics.Ray(bounds.Center, away, out _, reach, 1 << Const.LayerDefault, QueryTriggers.Ignore);
    }

    bool IsClearOf(Collider thing) =>
        (thing.ClosestPoint(Transform.Position) - Transform.Position).Flat().Length() > Mob.ColliderRadius + ClearanceMetres;

    void Release(int index)
    {
        SetIgnored(_wedged[index], false);
        _wedged.RemoveAt(index);
    }

    void SetIgnored(Collider thing, bool ignore)
    {
        foreach (var own in Mob._HitColliders) Physics.IgnorePair(own, thing, ignore);
        if (Mob._FootCollider != null) Physics.IgnorePair(Mob._FootCollider, thing, ignore);
    }
}
