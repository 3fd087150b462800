namespace Game.Effect;

/// <summary>Full-screen overlay effects. Each effect is a keyword of one shader; the overlay is not drawn while all are off.</summary>
[Runs(Late = LateOrder.Visuals)]
public sealed class PlayerEyeEffectManager : SingletonMonoBehaviour<PlayerEyeEffectManager>
{
    /// <summary>Effects below this alpha are switched off.</summary>
    const float MinVisibleAlpha = 0.0001f;

    static readonly NameHash[] DamageTriggers = ["TriggerLv1", "TriggerLv2", "TriggerLv3", "TriggerLv4"];

    /// <summary>Animates the hit and death effects through its "HitStrength" and "DeathEffectAlpha" curves.</summary>
    public Animator? _EyeEffectAnimator;
    public MeshRenderer? _EyeEffectMeshRenderer;

    /// <summary>The screen tint, unless overridden.</summary>
    public Color _ScreenColor = Color.Clear;
    public float _DeathEffectAlpha;

    readonly HashSet<string> _activeEffects = [];
    Color? _overrideColor;
    Color _currentColor = Color.Clear;
    float _currentDeathAlpha;

    /// <summary>Below full health, a vignette shows how much is missing.</summary>
    public void SetPlayerHP(float rate)
    {
        rate = Maths.Clamp01(rate);
        SetKeyword("HP_EFFECT_ON", rate <= 0.9999f);
        Set("PlayerHP", rate);
        _EyeEffectAnimator?.SetFloat("PlayerHP", rate);
    }

    /// <summary>Plays the hit effect, from level 1 (light) to 4.</summary>
    public void TriggerDamageLv(int damageLevel)
    {
        if (_EyeEffectAnimator == null) return;
        _EyeEffectAnimator.SetTrigger(DamageTriggers[Math.Clamp(damageLevel, 1, DamageTriggers.Length) - 1]);
        SetKeyword("HIT_EFFECT_ON", true);
    }

    public void SetHitColor(Color color) => Set("HitColor", color);
    public void FinishHitEffect() => SetKeyword("HIT_EFFECT_ON", false);

    public void SetScreenFade(float alpha, Color color)
    {
        if (!SetEffect("BLACK_OUT_FADE", "BlackOutFade", ToGamma(Maths.Clamp01(alpha)), alpha)) return;
        Set("_ScreenFadeColor", color);
    }

    public void SetBlackOutFade(float alpha) => SetScreenFade(alpha, Color.Black);

    /// <summary>Sets the screen noise of an overstretched bond.</summary>
    public void SetLinkEffect(float intensity) =>
        SetEffect("LINK_EFFECT_ON", "_DigitalStyleNoiseIntensity", Maths.Clamp01(intensity), intensity);

    /// <summary>Sets the comfort vignette shown while the player moves.</summary>
    public void SetMoveEyeCover(float alpha) => SetEffect("MOVE_EYE_COVER", "MoveEyeCover", Maths.Clamp01(alpha), alpha);

    public void SetOverrideScreenColor(Color color, bool enable) => _overrideColor = enable ? color : null;

    protected override void LateStep()
    {
        if (_EyeEffectMeshRenderer == null) return;
        if (_EyeEffectAnimator != null)
        {
            _DeathEffectAlpha = _EyeEffectAnimator.GetFloat("DeathEffectAlpha");
            if (_activeEffects.Contains("HIT_EFFECT_ON")) Set("HitStrength", _EyeEffectAnimator.GetFloat("HitStrength"));
        }
        if (!Maths.Approximately(_DeathEffectAlpha, _currentDeathAlpha))
        {
            _currentDeathAlpha = _DeathEffectAlpha;
            SetEffect("DEATH_EFFECT_ON", "DeathEffectAlpha", _DeathEffectAlpha, _DeathEffectAlpha);
        }
        Tint(_overrideColor ?? _ScreenColor);
        _EyeEffectMeshRenderer.Enabled = _activeEffects.Count > 0;
    }

    void Tint(Color color)
    {
        if (color == _currentColor) return;
        _currentColor = color;
        Set("_ScreenColor", color);
        SetEffectActive("_ScreenColor", color.A >= MinVisibleAlpha);
    }

    /// <summary>Enables an effect and sets its strength, or disables it if it would be invisible. Returns whether it is on.</summary>
    bool SetEffect(string keyword, string property, float value, float alpha)
    {
        var isOn = alpha >= MinVisibleAlpha;
        SetKeyword(keyword, isOn);
        if (isOn) Set(property, value);
        return isOn;
    }

    void SetKeyword(string keyword, bool on)
    {
        _EyeEffectMeshRenderer?.Values.SetKeyword(keyword, on);
        SetEffectActive(keyword, on);
    }

    void SetEffectActive(string effect, bool on)
    {
        if (on) _activeEffects.Add(effect);
        else _activeEffects.Remove(effect);
    }

    void Set(string property, Vector4 value) => _EyeEffectMeshRenderer?.Values.Set(property, value);
    void Set(string property, float value) => Set(property, new Vector4(value, 0, 0, 0));

    static float ToGamma(float linear) => linear <= 0.0031308f ? linear * 12.92f : 1.055f * MathF.Pow(linear, 1 / 2.4f) - 0.055f;
}
