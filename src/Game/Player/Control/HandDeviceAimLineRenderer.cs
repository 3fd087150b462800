namespace Game.Effect;

/// <summary>The line that shows where a hand points.</summary>
public sealed class HandDeviceAimLineRenderer : Component
{
    public enum Mode { Hide, Default, Charger, Magnet }

    public LineRenderer? _LineRenderer;

    public float Length { get; set; } = 5;

    public void SetMode(int modeIndex) { }
}
