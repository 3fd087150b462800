/*
 * Wake picks the level from the headset model, and ChangeQualityLevel applies it to both lists,
 * skipping entries that are missing.
 */
namespace Game;

/// <summary>Enables renderers and particles only on the newer headset.</summary>
public sealed class QualitySwitcher : Component
{
    public enum Level { HighQuality, LowQuality }

    public Renderer?[] _Renderers = [];
    public ParticleSystem?[] _Particles = [];

    public Level QualityLevel { get; private set; }

    public void ChangeQualityLevel(Level qualityLevel, bool forced)
    {
        // QualityLevel starts as HighQuality, the enum's zero value, so without forced the first
        // call for that level would change nothing.
        if (!forced && qualityLevel == QualityLevel) return;
        QualityLevel = qualityLevel;
        foreach (var renderer in _Renderers.Concat(_Particles))
            if (renderer.Alive() is { } it) it.Enabled = qualityLevel == Level.HighQuality;
    }

    protected override void Wake() => ChangeQualityLevel(PlatformUtils.IsQuest2() ? Level.HighQuality : Level.LowQuality, forced: true);
}
