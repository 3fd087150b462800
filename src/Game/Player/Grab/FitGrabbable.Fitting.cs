namespace Game;

public sealed partial class FitGrabbable
{
    /// <summary>Seconds that something may go on moving at its place before it counts as fitted.</summary>
    const float SettleTime = 0.5f;

    /// <summary>The axes of the world along which it is drawn to the locator.</summary>
    public (bool X, bool Y, bool Z) _FitPosition = (true, false, true);
    public bool _FitRotation;
    public bool _DisableGravityOnFit = true;
    public float _FitTime = 1;

    Routine? _fit;

    public void BeginFit(Grabbable grabbable)
    {
        CurrentGrabbable = grabbable;
        grabbable.BeginFit();
        if (_DisableGravityOnFit) SetGravity(grabbable, false);
        _OnPreFitEvent?.Invoke();
        // Whoever heard of it may have taken it away again.
        if (CurrentGrabbable == grabbable) _fit = Run(Fit(grabbable, grabbable._Rigidbody));
    }

    public void EndFit()
    {
        if (CurrentGrabbable is { } grabbable)
        {
            CurrentGrabbable = null;
            if (_DisableGravityOnFit) SetGravity(grabbable, true);
            _forgetHalfLeft |= grabbable == _halfLeft;
            grabbable.EndFit();
        }
        _fit?.Stop();
        _OnEndFitEvent?.Invoke();
    }

    /// <summary>With gravity of its own, a body falls by the world's while that is off.</summary>
    static void SetGravity(Grabbable grabbable, bool on)
    {
        if (grabbable._Rigidbody.Get<GravityController>() is { } own) own._Enable = on;
        else grabbable._Rigidbody.UseGravity = on;
    }

    IEnumerator<Wait> Fit(Grabbable grabbable, Body body)
    {
        var (begin, end) = (body.Transform.Pose, GetFitLocator().Pose);
        if (!Maths.Near(grabbable.FitRotationYOffset, 0)) end = end with { Rotation = end.Rotation * Maths.Euler(0, grabbable.FitRotationYOffset, 0) };
        body.Reset();

        for (var time = Clock.Step; ; time += Clock.Step)
        {
            yield return Wait.Physics;
            if (HasLost(grabbable)) yield break;

            body.Reset();
            var share = Easing.EaseOutQuart(0, 1, Maths.Clamp01(time / _FitTime));
            var (from, to, now) = (begin.Position, end.Position, body.Transform.Position);
            var place = new Vector3(
                _FitPosition.X ? Maths.Lerp(from.X, to.X, share) : now.X,
                _FitPosition.Y ? Maths.Lerp(from.Y, to.Y, share) : now.Y,
                _FitPosition.Z ? Maths.Lerp(from.Z, to.Z, share) : now.Z);
            if (share >= 1)
            {
                body.Transform.Position = place;
                if (_FitRotation) body.Transform.Rotation = end.Rotation;
                break;
            }
            body.MovePosition(place);
            if (_FitRotation) body.MoveRotation(Maths.Slerp(begin.Rotation, end.Rotation, share));
        }
        _OnPostFitEvent?.Invoke();

        var last = body.Transform.Position;
        for (var time = Clock.Step; ; time += Clock.Step)
        {
            yield return Wait.Physics;
            if (HasLost(grabbable)) yield break;
            if (body.Transform.Position == last || time >= SettleTime) break;
            last = body.Transform.Position;
        }
        SetLastFittedGrabbable(grabbable);
        EndFit();
    }

    /// <summary>It was taken or put away meanwhile.</summary>
    bool HasLost(Grabbable grabbable)
    {
        if (grabbable is { IsActiveAndEnabled: true, IsBeingGrabbed: false }) return false;
        EndFit();
        return true;
    }
}
