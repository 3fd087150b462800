namespace Game.Effect;

/// <summary>What is drawn over the player's whole view. Each effect is a switch of one shader; without any, nothing is drawn.</summary>
[Runs(Late = 10)]
public sealed class PlayerEyeEffectManager : SingletonMonoBehaviour<PlayerEyeEffectManager>
{
    /// <summary>Less than this is not seen.</summary>
    const float LeastAlpha = 0.0001f;

    static readonly NameHash[] DamageTriggers = ["TriggerLv1", "TriggerLv2", "TriggerLv3", "TriggerLv4"];

    /// <summary>Plays hits and death; its curves "HitStrength" and "DeathEffectAlpha" are what is seen of them.</summary>
    public Animator? _EyeEffectAnimator;
    public MeshRenderer? _EyeEffectMeshRenderer;

    /// <summary>The tint of the view while nobody overrides it.</summary>
    public Color _ScreenColor = Color.Clear;
    public float _DeathEffectAlpha;

    readonly HashSet<string> _on = [];
    Color? _overrideColor;
    Color _currentColor = Color.Clear;
    float _currentDeathAlpha;

    /// <summary>Below full health the edge of the view tells how much is missing.</summary>
    public void SetPlayerHP(float rate)
    {
        rate = Maths.Clamp01(rate);
        Switch("HP_EFFECT_ON", rate <= 0.9999f);
        Set("PlayerHP", rate);
        _EyeEffectAnimator?.SetFloat("PlayerHP", rate);
    }

    /// <summary>A hit, from 1 for a light one to 4.</summary>
    public void TriggerDamageLv(int damageLevel)
    {
        if (_EyeEffectAnimator == null) return;
        _EyeEffectAnimator.SetTrigger(DamageTriggers[Math.Clamp(damageLevel, 1, DamageTriggers.Length) - 1]);
        Switch("HIT_EFFECT_ON", true);
    }

    public void FinishHitEffect() => Switch("HIT_EFFECT_ON", false);

    public void SetScreenFade(float alpha, Color color)
    {
        if (!Show("BLACK_OUT_FADE", "BlackOutFade", ToGamma(Maths.Clamp01(alpha)), alpha)) return;
        Set("_ScreenFadeColor", color);
    }

    public void SetBlackOutFade(float alpha) => SetScreenFade(alpha, Color.Black);

    /// <summary>The noise of a bond that is stretched too far.</summary>
    public void SetLinkEffect(float intensity) => Show("LINK_EFFECT_ON", "_DigitalStyleNoiseIntensity", Maths.Clamp01(intensity), intensity);

    /// <summary>Narrows the view while the player moves.</summary>
    public void SetMoveEyeCover(float alpha) => Show("MOVE_EYE_COVER", "MoveEyeCover", Maths.Clamp01(alpha), alpha);

    public void SetOverrideScreenColor(Color color, bool enable) => _overrideColor = enable ? color : null;

    protected override void LateStep()
    {
        if (_EyeEffectMeshRenderer == null) return;
        if (_EyeEffectAnimator != null)
        {
            _DeathEffectAlpha = _EyeEffectAnimator.GetFloat("DeathEffectAlpha");
            if (_on.Contains("HIT_EFFECT_ON")) Set("HitStrength", _EyeEffectAnimator.GetFloat("HitStrength"));
        }
        if (!Maths.Near(_DeathEffectAlpha, _currentDeathAlpha))
        {
            _currentDeathAlpha = _DeathEffectAlpha;
            Show("DEATH_EFFECT_ON", "DeathEffectAlpha", _DeathEffectAlpha, _DeathEffectAlpha);
        }
        Tint(_overrideColor ?? _ScreenColor);
        _EyeEffectMeshRenderer.Enabled = _on.Count > 0;
    }

    void Tint(Color color)
    {
        if (color == _currentColor) return;
        _currentColor = color;
        Set("_ScreenColor", color);
        Note("_ScreenColor", color.A >= LeastAlpha);
    }

    /// <summary>Switches an effect on with its strength, or off when it could not be seen.</summary>
    bool Show(string keyword, string property, float value, float alpha)
    {
        var isOn = alpha >= LeastAlpha;
        Switch(keyword, isOn);
        if (isOn) Set(property, value);
        return isOn;
    }

    void Switch(string keyword, bool on)
    {
        _EyeEffectMeshRenderer?.Values.Switch(keyword, on);
        Note(keyword, on);
    }

    void Note(string effect, bool on)
    {
        if (on) _on.Add(effect);
        else _on.Remove(effect);
    }

    void Set(string property, Vector4 value) => _EyeEffectMeshRenderer?.Values.Set(property, value);
    void Set(string property, float value) => Set(property, new Vector4(value, 0, 0, 0));

    static float ToGamma(float linear) => linear <= 0.0031308f ? linear * 12.92f : 1.055f * MathF.Pow(linear, 1 / 2.4f) - 0.055f;
}
