namespace Content;

/// <summary>
/// Brings a thing back to where it first stood when it has fallen off its area, was thrown out of it, or lies unseen behind a shut gate.
/// </summary>
sealed class Returning : Component
{
    /// <summary>Seconds until it is given up. Without an area, only what lies so many metres deeper is out of reach.</summary>
    const float Patience = 1.5f, Depth = 5;

    /// <summary>So near to its first place, in metres, it is at home, wherever that is.</summary>
    const float Home = 2;

    public Site? Site;

    readonly Lookout _lookout = new();
    Grabbable _thing = null!;
    Pose _home;
    float _lostFor;

    protected override void Wake()
    {
        _thing = Get<Grabbable>()!;
        _home = Transform.Pose;
    }

    protected override void Step()
    {
        var place = Transform.Position;
        var isHome = Vector3.Distance(place, _home.Position) < Home;
        var isInReach = isHome || (Site?.Holds(place) ?? place.Y > _home.Position.Y - Depth);
        _lostFor = _thing.IsBeingGrabbed || isInReach ? 0 : _lostFor + Clock.Delta;
        var isMissed = _lookout.IsDue && _lookout.Misses(!isHome && !_thing.IsBeingGrabbed && Site?.IsBehindShutGate(place) == true && !Lookout.Sees(place));
        if (_lostFor < Patience && !isMissed) return;

        _lostFor = 0;
        _thing._Rigidbody.Velocity = _thing._Rigidbody.AngularVelocity = Vector3.Zero;
        Transform.Pose = _home with { Position = _home.Position + Vector3.UnitY };
        if (SoundManager.IsExists) SoundManager.Instance.Play3D("SE_PLY_WARP_ARK", _home);
    }
}

/// <summary>Brings the fetters back to the partner when they have fallen into the mist, or lie unseen where she can't get to.</summary>
sealed class FettersReturning : Component
{
    /// <summary>How deep they fall, and how far they may lie from the ground that she walks on, in metres.</summary>
    const float Depth = 12, Reach = 1;

    readonly Lookout _lookout = new();
    readonly NavPath _path = new();

    protected override void Step()
    {
        if (!Partner.IsExists || Partner.Instance.Fetters.Alive() is not { } fetters || fetters.Grabbable.IsBeingGrabbed) return;
        var (partner, place) = (Partner.Instance.Transform, fetters.Transform.Position);
        var isMissed = _lookout.IsDue && _lookout.Misses(!Lookout.Sees(place) && !Leads(partner.Position, place));
        if (place.Y > partner.Position.Y - Depth && !isMissed) return;

        if (fetters.Rigidbody is { } body) body.Velocity = body.AngularVelocity = Vector3.Zero;
        // She has come as near to them as she could, so there is room behind her.
        Partner.Instance.Teleport(partner.Position, partner.Rotation * Maths.Euler(0, 180, 0));
    }

    bool Leads(Vector3 from, Vector3 to)
    {
        var filter = Player.Instance.NavMeshQueryFilter;
        return NavMesh.Sample(to, Reach, filter, out var ground) && NavMeshUtils.IsReachable(from, ground.Position, filter, _path)
            && Lookout.IsClear(to, ground.Position + Lookout.Middle);
    }
}

/// <summary>Looks out for something once a second, and gives it up when it was missed often enough in a row.</summary>
sealed class Lookout
{
    const int Patience = 8;

    /// <summary>Of a thing, over the ground into which it may have sunk a little.</summary>
    public static readonly Vector3 Middle = new(0, 0.25f, 0);

    float _next;
    int _missed;

    public bool IsDue => Clock.Now >= _next;

    public bool Misses(bool isMissed)
    {
        _next = Clock.Now + 1;
        _missed = isMissed ? _missed + 1 : 0;
        if (_missed < Patience) return false;
        _missed = 0;
        return true;
    }

    public static bool Sees(Vector3 thing) => Player.IsExists && Player.Instance.FaceTransform is { } eyes && IsClear(thing, eyes.Position);

    /// <summary>Whether nothing stands between a thing and a place.</summary>
    public static bool IsClear(Vector3 thing, Vector3 place) =>
        !PhysicsUtils.LinecastNonAlloc(thing + Middle, place, out _, 1 << Const.LayerDefault | 1 << Const.LayerPointable);
}
