namespace Game;

// Keeps a held object that is caught on an obstacle from shooting off when it comes free.
public sealed partial class HandDeviceControlAction
{
    /// <summary>A tether stretched at least this far counts as overstretched.</summary>
    const float OverstretchMetres = 0.8f;

    /// <summary>Speed limit in m/s from snagging until the object has caught up with the hand.</summary>
    const float CatchUpSpeed = 5;

    /// <summary>A contact blocks the object when the dot product of its normal and the pull direction is below this.</summary>
    const float BlockingContactDot = -0.25f;

    bool _isSnagged;

    Vector3 TetherStretch => _HandTether.Transform.Position - GrabPoint;

    /// <summary>Called for each contact of the held object. The normal points towards the object.</summary>
    internal void OnHeldObjectContact(Vector3 normal)
    {
        var stretch = TetherStretch;
        if (stretch.Length() >= OverstretchMetres && Vector3.Dot(stretch.Normalized(), normal) < BlockingContactDot) _isSnagged = true;
    }

    /// <summary>True when the tether is overstretched and the magnet origin is still moving in the direction of the stretch.</summary>
    bool IsStretchingFurther()
    {
        // The spring also stretches in every fast swing, so it only counts while snagged; otherwise only the ball joint's gap does.
        var stretch = _isSnagged ? TetherStretch : _TargetTether.Transform.Position - GrabPoint;
        return stretch.Length() >= OverstretchMetres && Vector3.Dot(stretch, _MagnetOrigin.Position - _TetherRoot.Transform.Position) > 0;
    }

    void LimitCatchUpSpeed()
    {
        _isSnagged &= TetherStretch.Length() >= OverstretchMetres;
        if (_isSnagged) ClampVelocities(CatchUpSpeed);
    }
}
