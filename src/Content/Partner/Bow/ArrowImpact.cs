namespace Content;

/// <summary>Makes a flying arrow stick in the scenery, and ends the flight of one that hits nothing.</summary>
sealed class ArrowImpact : Component
{
    const float PenetrationMetres = 0.08f;
    const float MaxFlightSeconds = 4;

    public PartnerArrow _Arrow = null!;

    float _flightTime;

    /// <summary>Finds what would stop an arrow between two points.</summary>
    public static bool Cast(Vector3 from, Vector3 to, out RayHit hit) =>
        PhysicsUtils.LinecastNonAlloc(from, to, out hit, 1 << Const.LayerDefault | 1 << Const.LayerPointable);

    protected override void PhysicsStep()
    {
        if (_Arrow._Rigidbody.IsKinematic)
        {
            _flightTime = 0;
            return;
        }
        _flightTime += Clock.Step;
        var tip = _Arrow.Tip.Position;
        if (Cast(Transform.Position, tip + _Arrow._Rigidbody.Velocity * Clock.Step, out var hit))
        {
            _Arrow.Stop();
            Transform.Position += hit.Point + Transform.Forward * PenetrationMetres - tip;
            SoundManager.Instance.Play3D("SE_PTN_ARROW_HIT", Transform.Pose);
            hit.Collider!.Get<ArrowTarget>()?.Hit();
        }
        else if (_flightTime > MaxFlightSeconds) _Arrow.Stop();
    }
}
