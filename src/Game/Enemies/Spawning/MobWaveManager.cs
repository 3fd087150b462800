using static Game.Spirit;

namespace Game;

/// <summary>
/// Runs timed waves of mobs. Each phase of a fight has a number of waves, whose last one drops a charger of the element that the phase
/// needs. Taking a level 2 spirit turns the mobs of the open wave berserk.
/// </summary>
public sealed class MobWaveManager : Component
{
    public sealed record PhaseParam(int WaveCount = 1, int MobCountOnWave = 1);

    /// <summary>The rows that the waves draw their ordinary mobs and their charger mobs from.</summary>
    public string[] _NoChargerMobIDList = [], _ChargerMobIDList = [];

    /// <summary>The time limit of a phase's first wave, the factor that shortens it after each wave, and its minimum.</summary>
    public float _WaveBaseTime = 20, _WaveTimeDownRate = 0.8f, _WaveMinTime = 10;
    public PhaseParam[] _PhaseParams = [];
    public MobWaveSpawnLocator[] _GroundMobSpawnLocators = [], _FlyMobSpawnLocators = [];
    public MobParamSO _MobParamSO = null!;

    /// <summary>Builds an inactive <see cref="MobSpawner"/>; one is made for each listed ID.</summary>
    public Template _SpawnerTemplate = null!;

    readonly MobWaveSpawnerPool _spawnerPool = new();
    MobWave[] _waves = [];
    MobWave? _openWave;
    bool _isCloseRequested;
    float _elapsed, _finishNoticeSeconds;
    Action? _onWaveFinishing;

    public bool IsWaveClosed => _openWave == null;
    public int CurrentPhase { get; private set; }
    public int CurrentWaveIndex { get; private set; }

    /// <summary>The time limit of the current wave, in seconds.</summary>
    public float CurrentWaveTime { get; private set; }

    /// <summary>What remains of the open wave's time, from 1 down to 0.</summary>
    public float TimeLeftFraction => Maths.Clamp01(1 - _elapsed / CurrentWaveTime);

    /// <summary>Whether a charger that a wave's mob dropped is still there.</summary>
    public bool HasDroppedCharger() => _spawnerPool.HasDroppedCharger();

    /// <summary>The callback comes that many seconds before a wave's time is up, unless the wave ends sooner.</summary>
    public void SetWaveFinishListener(float secondsAgo, Action? callback)
    {
        _finishNoticeSeconds = secondsAgo;
        _onWaveFinishing = callback;
    }

    /// <summary>Composes the waves of a phase without opening any.</summary>
    public void OpenPhase(int phase, SpiritType requiredSpiritType)
    {
        var (waveCount, mobCount) = _PhaseParams[phase];
        _waves = new MobWave[waveCount];
        for (var i = 0; i < waveCount; i++)
        {
            _waves[i] = new MobWave(new MobWave.InitParam(_spawnerPool, _GroundMobSpawnLocators, _FlyMobSpawnLocators)
            {
                HasChargerMob = i == waveCount - 1,
                ChargerSpiritType = requiredSpiritType,
                MobCount = mobCount,
            }, hint: $"Phase{phase}-Wave{i}");
        }
        CurrentPhase = phase;
        CurrentWaveIndex = 0;
        CurrentWaveTime = _WaveBaseTime;
        _isCloseRequested = false;
    }

    /// <summary>Opens the next wave, or the first again after the last. Does nothing while a wave is open.</summary>
    public void OpenWave()
    {
        if (!IsWaveClosed || _waves.Length == 0) return;
        _openWave = _waves[CurrentWaveIndex];
        _openWave.Open();
        _elapsed = 0;
        Timers.Run(this, TimeWave(_openWave));
    }

    public void ClosePhase()
    {
        _isCloseRequested = true;
        _openWave?.RequestClose();
    }

    protected override void Wake() => _spawnerPool.Setup(_MobParamSO, _SpawnerTemplate, Transform, _NoChargerMobIDList, _ChargerMobIDList);

    protected override void Start() => Player.Instance.AddSpiritAbsorbedListener(OnSpiritAbsorbed);

    protected override void OnDestroy()
    {
        if (Player.IsExists) Player.Instance.RemoveSpiritAbsorbedListener(OnSpiritAbsorbed);
    }

    void OnSpiritAbsorbed(SpiritType type, bool isLevelUp)
    {
        if (isLevelUp) _openWave?.ChangeBerserker();
    }

    IEnumerator<Wait> TimeWave(MobWave wave)
    {
        var phase = _waves;
        var isNoticeSent = false;
        while (!_isCloseRequested && phase == _waves && _elapsed < CurrentWaveTime && !wave.IsClosed())
        {
            yield return Wait.Frame;
            // A wave can't be outlasted hand in hand.
            if (!Partner.IsCureUnderWay) _elapsed += Clock.Delta;
            if (isNoticeSent || _elapsed + _finishNoticeSeconds < CurrentWaveTime) continue;
            isNoticeSent = true;
            _onWaveFinishing?.Invoke();
        }
        wave.RequestClose();
        while (!wave.IsClosed()) yield return Wait.Frame;

        _openWave = null;
        // A phase that was opened while this wave was closing starts with its own first wave.
        if (phase != _waves) yield break;
        _isCloseRequested = false;
        CurrentWaveTime = MathF.Max(CurrentWaveTime * _WaveTimeDownRate, _WaveMinTime);
        CurrentWaveIndex = (CurrentWaveIndex + 1) % _waves.Length;
    }
}

/// <summary>A spot where a wave's mob may appear. On the ground it takes only mobs that are weak to its element.</summary>
public sealed class MobWaveSpawnLocator : Component
{
    public SpiritType SpiritType { get; set; }
}
