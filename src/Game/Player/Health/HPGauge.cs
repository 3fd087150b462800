namespace Game;

/// <summary>Shows the shared health on a hand device.</summary>
public sealed class HPGauge : Component
{
    public void SetDetach(bool detach, bool showEffect) { }
}
