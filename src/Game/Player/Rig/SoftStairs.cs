namespace Game;

/// <summary>The eyes glide over stairs, while the player's place climbs them step by step. It raises and lowers its own object.</summary>
[Runs(Late = -10)]
public sealed class SoftStairs : Component
{
    /// <summary>How quickly the eyes follow, as a rate for each second.</summary>
    const float Follow = 15;

    /// <summary>Less than this in one frame, in metres, is a slope; more is no step of the player's own.</summary>
    const float LowestStep = 0.05f, HighestStep = 0.45f;

    float _ground, _speed;

    protected override void LateStep()
    {
        var player = Player.Instance;
        var step = player.Transform.Position.Y - _ground;
        _ground = player.Transform.Position.Y;

        var height = Transform.LocalPosition.Y;
        if (MathF.Abs(step) > HighestStep)
        {
            height = 0;
            _speed = 0;
        }
        else if (MathF.Abs(step) > LowestStep && player.DeltaMovement != Vector3.Zero) height -= step;

        if (height != 0)
        {
            // A spring that comes to rest without swinging.
            _speed -= Follow * (Follow * height + 2 * _speed) * Clock.Delta;
            height = MathF.Abs(height) + MathF.Abs(_speed) < 0.001f ? 0 : height + _speed * Clock.Delta;
        }
        Transform.LocalPosition = Transform.LocalPosition with { Y = height };
    }
}
