namespace Content;

/// <summary>Brings a thing back to where it first stood when it has fallen off its area or was thrown out of it.</summary>
sealed class Returning : Component
{
    /// <summary>Seconds until it is given up. Without an area, only what lies so many metres deeper is out of reach.</summary>
    const float Patience = 1.5f, Depth = 5;

    public Site? Site;

    Grabbable _thing = null!;
    Pose _home;
    float _lostFor;

    protected override void Wake() => (_thing, _home) = (Get<Grabbable>()!, Transform.Pose);

    protected override void Step()
    {
        var isInReach = Site?.Holds(Transform.Position) ?? Transform.Position.Y > _home.Position.Y - Depth;
        _lostFor = _thing.IsBeingGrabbed || isInReach ? 0 : _lostFor + Clock.Delta;
        if (_lostFor < Patience) return;
        _lostFor = 0;
        _thing._Rigidbody.Velocity = _thing._Rigidbody.AngularVelocity = Vector3.Zero;
        Transform.Pose = _home with { Position = _home.Position + Vector3.UnitY };
        if (SoundManager.IsExists) SoundManager.Instance.Play3D("SE_PLY_WARP_ARK", _home);
    }
}

/// <summary>Brings the fetters back to the partner when they have fallen into the mist.</summary>
sealed class FettersReturning : Component
{
    const float Depth = 12;

    protected override void Step()
    {
        if (!Partner.IsExists || Partner.Instance.Fetters.Alive() is not { } fetters) return;
        var partner = Partner.Instance.Transform;
        if (fetters.Transform.Position.Y > partner.Position.Y - Depth) return;
        if (fetters.Rigidbody is { } body) body.Velocity = body.AngularVelocity = Vector3.Zero;
        Partner.Instance.Teleport(partner.Position, partner.Rotation);
    }
}
