namespace Game;

/// <summary>
/// A board or page of menu buttons. For a moment after one has appeared or gone, and while a fade hides the picture, the pointers press
/// nothing: such a press was meant for what stood there before, like the second half of a double-click.
/// </summary>
public sealed class MenuBoard : Component
{
    /// <summary>Covers a slow double-click.</summary>
    const float SettleSeconds = 0.4f;

    static readonly PerGame<float> LastChange = new(() => float.NegativeInfinity);

    public static bool TakesPresses => Clock.RealNow - LastChange.Value >= SettleSeconds;

    protected override void OnEnable() => LastChange.Value = Clock.RealNow;
    protected override void OnDisable() => LastChange.Value = Clock.RealNow;

    protected override void Step()
    {
        if (ScreenFade.HidesPicture) LastChange.Value = Clock.RealNow;
    }
}
