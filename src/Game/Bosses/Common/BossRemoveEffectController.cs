using static Game.ObjectCoverEffectController;

namespace Game;

/// <summary>Dissolves a boss, or a part of one, at its death.</summary>
public sealed class BossRemoveEffectController : Component
{
    public static readonly TimeSetting DefaultBossTimeSetting = new(4, 2, 1);

    public ObjectRemoveController.RemoveEffectData[] _EffectDataList = [];

    Routine? _running;

    /// <summary>Replaces a running effect, whose callback is then never called.</summary>
    public void ShowRemoveEffect(Action? callbackOnFinished = null, TimeSetting? timeSetting = null)
    {
        _running?.Stop();
        _running = Timers.Run(this, Animate(_EffectDataList, timeSetting ?? DefaultBossTimeSetting, callbackOnFinished));
    }
}

/// <summary>The light that remains where a boss has vanished.</summary>
public sealed class BossLightBall : Component
{
    /// <summary>Played by cut-scenes when the light goes out.</summary>
    public ParticleSystem[] _DisappearParticles = [];
}
