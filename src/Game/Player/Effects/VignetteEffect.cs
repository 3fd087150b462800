namespace Game;

/// <summary>Narrows the view softly while the player moves by stick, which spares many an upset stomach.</summary>
public sealed class VignetteEffect : Component
{
    /// <summary>By how much the strength changes in a second.</summary>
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
        if (!Maths.Near(_current, _target))
        {
            _current = Maths.MoveTowards(_current, _target, _ChangeSpeed * Clock.Delta);
            Player.Instance.EyeEffect.SetMoveEyeCover(_current);
        }
        else if (Maths.Near(_current, 0))
        {
            Enabled = false;
        }
    }
}
