namespace Content;

/// <summary>Lights the fetters' keyholes by their emission mode, and blackens them while they can't be grabbed.</summary>
sealed class FettersGlow : Component
{
    /// <summary>Exponential fade, per second.</summary>
    const float FadeRate = 10;

    /// <summary>By <see cref="Fetters.EmissionMode"/>.</summary>
    static readonly Color[] ModeColors = [Color.Hex("#17141C"), Color.Hex("#FFF6D0"), Color.Hex("#FF5A36")];
    static readonly Color Blackened = Color.Hex("#38283F");

    public required Animator _Animator;
    public required Renderer[] _Metal;
    public required Renderer _Keyholes;

    Color _tint = Color.White, _light = ModeColors[0];

    protected override void LateStep()
    {
        var isBlack = _Animator.GetBool("Effect_BlackMode");
        _tint = Color.Lerp(_tint, isBlack ? Blackened : Color.White, FadeRate * Clock.Delta);
        _light = Color.Lerp(_light, isBlack ? BulletModel.Hostile : ModeColors[_Animator.GetInt("Mode")], FadeRate * Clock.Delta);
        foreach (var renderer in _Metal) renderer.Values.Set("_Color", _tint);
        _Keyholes.Values.Set("_Color", _light);
    }
}
