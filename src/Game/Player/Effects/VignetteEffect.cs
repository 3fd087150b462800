namespace Game;

/// <summary>The comfort vignette: narrows the view during stick movement to reduce motion sickness.</summary>
public sealed class VignetteEffect : Component
{
    /// <summary>Change of strength per second.</summary>
    public float _ChangeSpeed = 1;

    float _current, _target;

    public void SetStrength(float value)
    {
        _target = value;
        if (value <= 0 || Enabled) return;
        _current = 0;
        Enabled = true;
    }

    protected override void Wake() => Enabled = false;

    protected override void LateStep()
    {
        if (!Maths.Approximately(_current, _target))
        {
            _current = Maths.MoveTowards(_current, _target, _ChangeSpeed * Clock.Delta);
            Player.Instance.EyeEffect.SetMoveEyeCover(_current);
        }
        else if (Maths.Approximately(_current, 0))
        {
            Enabled = false;
        }
    }
}
