namespace Game;

/// <summary>Smooths the camera height on stairs: offsets its own object against each step of the root and springs back to zero.</summary>
[Runs(Late = LateOrder.StairSmoothing)]
public sealed class StairSmoothing : Component
{
    /// <summary>The spring's angular frequency, per second.</summary>
    const float SpringFrequency = 15;

    // A smaller height change in one frame is a slope, a larger one a teleport; neither is smoothed.
    const float MinStepMetres = 0.05f;
    const float MaxStepMetres = 0.45f;

    float _lastRootHeight, _speed;

    protected override void LateStep()
    {
        var player = Player.Instance;
        var step = player.Transform.Position.Y - _lastRootHeight;
        _lastRootHeight = player.Transform.Position.Y;

        var height = Transform.LocalPosition.Y;
        if (MathF.Abs(step) > MaxStepMetres)
        {
            height = 0;
            _speed = 0;
        }
        else if (MathF.Abs(step) > MinStepMetres && player.DeltaMovement != Vector3.Zero) height -= step;

        if (height != 0)
        {
            // Critically damped spring: settles without overshoot.
            _speed -= SpringFrequency * (SpringFrequency * height + 2 * _speed) * Clock.Delta;
            height = MathF.Abs(height) + MathF.Abs(_speed) < 0.001f ? 0 : height + _speed * Clock.Delta;
        }
        Transform.LocalPosition = Transform.LocalPosition with { Y = height };
    }
}
