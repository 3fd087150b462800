namespace Content;

/// <summary>
/// Draws carried fetters into a veil when they cross its plane without touching it: beside a post, over the top, or in a warp. The veil
/// then cuts the tether as usual.
/// </summary>
sealed class VeilCatcher : Component
{
    const float InsetMetres = 1.2f;

    BoxCollider _trigger = null!;
    bool _isInside, _wasCarried;
    float _lastZ;

    protected override void Wake() => _trigger = Get<BoxCollider>()!;

    protected override void OnTriggerEnter(Collider other) => _isInside |= other.Get<Fetters>() != null;

    protected override void OnTriggerExit(Collider other) => _isInside &= other.Get<Fetters>() == null;

    protected override void LateStep()
    {
        var fetters = Partner.Instance.Fetters;
        var position = Transform.PointToLocal(fetters.Transform.Position);
        if (_wasCarried && !_isInside && position.Z * _lastZ < 0)
        {
            var opening = Bounds.FromCenterSize(_trigger.Center, (_trigger.Size - new Vector3(2 * InsetMetres)) with { Z = 0 });
            position = opening.ClosestPoint(position);
            fetters.Transform.Position = Transform.PointToWorld(position);
            SoundManager.Instance.Play3D("SE_PLY_WARP_ARK", fetters.Transform.Pose);
        }
        _lastZ = position.Z;
        _wasCarried = fetters.Grabbable.IsBeingGrabbed;
    }
}
