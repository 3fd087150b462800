namespace Game;

public sealed partial class FitGrabbable
{
    /// <summary>How long a fitted object may keep moving before the fit is declared complete.</summary>
    const float SettleSeconds = 0.5f;

    /// <summary>The world axes along which the object is moved to the locator.</summary>
    public (bool X, bool Y, bool Z) _FitPosition = (true, false, true);
    public bool _FitRotation;
    public bool _DisableGravityOnFit = true;
    public float _FitTime = 1;

    Routine? _fit;

    public void BeginFit(Grabbable grabbable)
    {
        CurrentGrabbable = grabbable;
        grabbable.Rigidbody.Teleporting += EndFit;
        grabbable.BeginFit();
        if (_DisableGravityOnFit) SetGravity(grabbable, false);
        _OnPreFitEvent?.Invoke();
        // A listener may have ended the fit already.
        if (CurrentGrabbable == grabbable) _fit = Run(Fit(grabbable, grabbable._Rigidbody));
    }

    public void EndFit()
    {
        if (CurrentGrabbable is { } grabbable)
        {
            CurrentGrabbable = null;
            grabbable.Rigidbody.Teleporting -= EndFit;
            if (_DisableGravityOnFit) SetGravity(grabbable, true);
            _clearPartlyExited |= grabbable == _partlyExited;
            grabbable.EndFit();
        }
        _fit?.Stop();
        _OnEndFitEvent?.Invoke();
    }

    /// <summary>A body with a gravity controller is switched through the controller instead of its own gravity flag.</summary>
    static void SetGravity(Grabbable grabbable, bool on)
    {
        if (grabbable._Rigidbody.Get<GravityController>() is { } own) own._Enable = on;
        else grabbable._Rigidbody.UseGravity = on;
    }

    IEnumerator<Wait> Fit(Grabbable grabbable, Body body)
    {
        var begin = body.Transform.Pose;
        var end = GetFitLocator().Pose;
        if (!Maths.Approximately(grabbable.FitRotationYOffset, 0))
            end = end with { Rotation = end.Rotation * Maths.Euler(0, grabbable.FitRotationYOffset, 0) };
        body.Reset();

        for (var time = Clock.Step; ; time += Clock.Step)
        {
            yield return Wait.Physics;
            if (AbortIfLost(grabbable)) yield break;

            body.Reset();
            var t = Easing.EaseOutQuart(0, 1, Maths.Clamp01(time / _FitTime));
            var now = body.Transform.Position;
            var position = new Vector3(
                _FitPosition.X ? Maths.Lerp(begin.Position.X, end.Position.X, t) : now.X,
                _FitPosition.Y ? Maths.Lerp(begin.Position.Y, end.Position.Y, t) : now.Y,
                _FitPosition.Z ? Maths.Lerp(begin.Position.Z, end.Position.Z, t) : now.Z);
            if (t >= 1)
            {
                body.Transform.Position = position;
                if (_FitRotation) body.Transform.Rotation = end.Rotation;
                break;
            }
            body.MovePosition(position);
            if (_FitRotation) body.MoveRotation(Maths.Slerp(begin.Rotation, end.Rotation, t));
        }
        _OnPostFitEvent?.Invoke();

        var last = body.Transform.Position;
        for (var time = Clock.Step; ; time += Clock.Step)
        {
            yield return Wait.Physics;
            if (AbortIfLost(grabbable)) yield break;
            if (body.Transform.Position == last || time >= SettleSeconds) break;
            last = body.Transform.Position;
        }
        SetLastFittedGrabbable(grabbable);
        EndFit();
    }

    /// <summary>Ends the fit and returns true if the object has been grabbed or deactivated.</summary>
    bool AbortIfLost(Grabbable grabbable)
    {
        if (grabbable is { IsActiveAndEnabled: true, IsBeingGrabbed: false }) return false;
        EndFit();
        return true;
    }
}
