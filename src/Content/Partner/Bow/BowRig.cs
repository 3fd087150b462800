namespace Content;

/// <summary>Holds the bow upright towards its target, lays the nocked arrow over the grip, and draws the string to her hand.</summary>
[Runs(Late = LateOrder.ReadBones)]
sealed class BowRig : Component
{
    /// <summary>The top of the bow leans this far to the right, so that its curve reads from behind too.</summary>
    const float CantDegrees = 14;
    const float TurnDegreesPerSecond = 540;

    // The string's vibration after a release.
    const float TwangRadiansPerSecond = 70;
    const float TwangDecayPerSecond = 9;

    public PartnerBow _Bow = null!;
    public LineRenderer _String = null!;

    Quaternion _rotation;
    float _drawMetres, _releaseTime;

    /// <summary>Without a target the bow points along her forward axis.</summary>
    public Transform? Target { get; set; }

    protected override void LateStep()
    {
        var partner = Partner.Instance;
        if (_Bow.CurrentAttachedTransform != null)
        {
            var direction = Target.Alive()?.Position - Transform.Position ?? partner.Transform.Forward;
            var upright = Maths.LookRotation(direction) * Maths.Euler(0, 0, -CantDegrees);
            Transform.Rotation = Maths.RotateTowards(_rotation, upright, TurnDegreesPerSecond * Clock.Delta);
        }
        _rotation = Transform.Rotation;
        _String.Set([BowModel.UpperTip, partner._PartnerArrowManager?.ArrowInHand is { } arrow ? Nock(arrow) : Twang(), BowModel.LowerTip]);
    }

    /// <summary>Returns the point of the string that the arrow sits on, in the bow's space.</summary>
    Vector3 Nock(PartnerArrow arrow)
    {
        arrow.Transform.Rotation = Maths.LookRotation(Transform.Position - arrow.Transform.Position, Transform.Up);
        var nock = Transform.PointToLocal(arrow.Transform.Position);
        _drawMetres = BowModel.StringRest.Z - nock.Z;
        _releaseTime = Clock.Now;
        return _drawMetres > 0 ? nock : BowModel.StringRest;
    }

    Vector3 Twang()
    {
        var time = Clock.Now - _releaseTime;
        var swing = MathF.Sin(time * TwangRadiansPerSecond) * MathF.Exp(-time * TwangDecayPerSecond);
        return BowModel.StringRest + Vector3.UnitZ * (_drawMetres * 0.2f * swing);
    }
}
