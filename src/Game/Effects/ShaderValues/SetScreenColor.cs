namespace Game.Effect;

/// <summary>Tints the player's view. The one enabled last wins; disabling it leaves no tint, even if another is still enabled.</summary>
public sealed class SetScreenColor : Component
{
    static readonly PerGame<SetScreenColor?> Active = new(() => null);

    public Color _ScreenColor = Color.White;

    static PlayerEyeEffectManager? Manager => PlayerEyeEffectManager.InstanceOrNull;

    protected override void OnEnable() => Active.Value = this;

    protected override void LateStep()
    {
        if (Active.Value == this) Manager?.SetOverrideScreenColor(_ScreenColor, enable: true);
    }

    protected override void OnDisable()
    {
        if (Active.Value != this) return;
        Manager?.SetOverrideScreenColor(Color.Clear, enable: false);
        Active.Value = null;
    }
}
