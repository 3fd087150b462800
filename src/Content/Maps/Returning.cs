namespace Content;

/// <summary>
/// Brings a thing back to where it first stood when it has fallen off its area, was thrown out of it, or lies where nobody gets at it.
/// </summary>
sealed class Returning : Component
{
    /// <summary>Seconds until it is given up. Without an area, only what lies so many metres deeper is out of reach.</summary>
    const float Patience = 1.5f, Depth = 5;

    /// <summary>Who has been moved no farther is at home, wherever that is.</summary>
    const float Home = 0.5f;

    public Site? Site;

    readonly Hiding _hiding = new();
    Grabbable _thing = null!;
    Pose _home;
    float _lostFor;

    protected override void Wake() => (_thing, _home) = (Get<Grabbable>()!, Transform.Pose);

    protected override void Step()
    {
        var isInReach = Site?.Holds(Transform.Position) ?? Transform.Position.Y > _home.Position.Y - Depth;
        _lostFor = _thing.IsBeingGrabbed || isInReach ? 0 : _lostFor + Clock.Delta;
        if (_lostFor < Patience && !IsHidden()) return;
        _lostFor = 0;
        _thing._Rigidbody.Velocity = _thing._Rigidbody.AngularVelocity = Vector3.Zero;
        Transform.Pose = _home with { Position = _home.Position + Vector3.UnitY };
        if (SoundManager.IsExists) SoundManager.Instance.Play3D("SE_PLY_WARP_ARK", _home);
    }

    bool IsHidden() => Site is { Area._PlayerStartPoint: { } start } && !_thing.IsBeingGrabbed
        && Vector3.Distance(Transform.Position, _home.Position) > Home && _hiding.IsOver(Transform, start.Position);
}

/// <summary>Brings the fetters back to the partner when they have fallen into the mist, or lie where nobody gets at them.</summary>
sealed class FettersReturning : Component
{
    const float Depth = 12;

    readonly Hiding _hiding = new();

    protected override void Step()
    {
        if (!Partner.IsExists || Partner.Instance.Fetters.Alive() is not { } fetters || fetters.Grabbable.IsBeingGrabbed) return;
        var partner = Partner.Instance.Transform;
        if (fetters.Transform.Position.Y > partner.Position.Y - Depth && !_hiding.IsOver(fetters.Transform, partner.Position)) return;
        if (fetters.Rigidbody is { } body) body.Velocity = body.AngularVelocity = Vector3.Zero;
        Partner.Instance.Teleport(partner.Position, partner.Rotation);
    }
}

/// <summary>Notices when something has lain for long where no way leads and the player does not see it, behind a wall that it was thrown over, say.</summary>
sealed class Hiding
{
    /// <summary>It looks once a second, and gives up after so many times.</summary>
    const int Patience = 8;

    /// <summary>How far, in metres, it may lie from the ground that one walks on.</summary>
    const float Reach = 1;

    readonly NavPath _path = new();
    float _nextLook;
    int _missed;

    public bool IsOver(Transform thing, Vector3 from)
    {
        if (Clock.Now < _nextLook) return false;
        _nextLook = Clock.Now + 1;
        _missed = IsSeen(thing.Position) || IsReached(thing.Position, from) ? 0 : _missed + 1;
        if (_missed < Patience) return false;
        _missed = 0;
        return true;
    }

    static bool IsSeen(Vector3 place) => Player.Instance.FaceTransform is { } eyes
        && !PhysicsUtils.LinecastNonAlloc(place, eyes.Position, out _, 1 << Const.LayerDefault | 1 << Const.LayerPointable);

    bool IsReached(Vector3 place, Vector3 from)
    {
        var filter = Player.Instance.NavMeshQueryFilter;
        return NavMesh.Sample(place, Reach, filter, out var ground) && NavMeshUtils.CalculatePath(from, ground.Position, filter, _path) && _path.Status == NavPathStatus.Complete;
    }
}
