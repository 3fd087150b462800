namespace Game;

/// <summary>The run-time state of a map. Each map scene has one, on a root object.</summary>
public sealed partial class Map : Component
{
    public enum State { Inactive, Loading, Entered, Exiting }

    const float MobDeadIntervalDefaultValue = 9999;
    const int ClearTimeMaxSec = 3600;

    // Optional overrides of the render settings, for older headsets and for the newer model.
    public bool _UseCustomVRSetting, _UseCustomVRSettingQuest2;
    public int _CustomFFRLevel, _CustomFFRLevelQuest2;
    public float _CustomRenderScale = 1, _CustomRenderScaleQuest2 = 1;
    public int _CustomAntiAliasing, _CustomAntiAliasingQuest2;
    public bool _UseCustomCameraSetting;
    public float _CustomFarClipPlane = 1000;

    /// <summary>The magnet's maximum lift height and the height of its ceiling collider, in metres.</summary>
    public float _MagnetHeightLimit = 7, _MagnetCeilingHeight = 7.5f;

    /// <summary>Optionally restricts the hands' functions in this map.</summary>
    public bool _UseHandDeviceFunctionMask;
    public HandDevice.Functions _HandDeviceFunctionMask;
    public Player.HandType _HandType = Player.HandType.HandDevice;

    [Names(Named.Music)] public string? _BGMID;
    public float _BGMVolume = 0.75f;
    [Names(Named.Sound)] public string? _EnvironmentSEID;

    /// <summary>Uses spatialised (head-related) audio instead of stereo panning.</summary>
    public bool _UseRoomAcoustics = true;

    /// <summary>Enables the kidnapping event that starts when the partner is left alone.</summary>
    public bool _NoOperationEventDefaultEnabled = true;
    public bool _AutoStartClearTime = true;

    /// <summary>Whether to fade in with the link effect, and the delay before the fade-in in seconds.</summary>
    public bool _UseLinkFadeIn;
    public float _FadeInDelayTime;

    public MapSettings _MapSettings = null!;
    public MapResource? _MapResource;
    public Action? _EnterEvent, _ExitEvent;

    /// <summary>In the order of play.</summary>
    public Area[] _Areas = [];

    int _clearTimePauseStackCount;

    /// <summary>The loaded map, if any.</summary>
    public static Map? Current => GameManager.IsExists ? GameManager.Instance.CurrentMap : null;

    public bool AllowFadeInOnEnterMap { get; set; } = true;
    public Player.LinkEffectType LinkEffectType { get; set; }
    public string MobFootstepAudioTemplateName { get; set; } = "";

    public State CurrentState { get; private set; }
    public string MapID { get; private set; } = "";
    public MapSO.Data? MapData { get; private set; }

    public int ClearTimeSecond { get; private set; }
    public float ClearTimeSubsecond { get; private set; }

    /// <summary>Seconds since a mob last died.</summary>
    public float MobDeadIntervalTimer { get; private set; } = MobDeadIntervalDefaultValue;

    public EventSpotManager? EventSpotManager => _MapSettings.EventSpotManager;
    public SpiritPoolManager? SpiritPoolManager => _MapSettings.SpiritPoolManager;
    public SpawnObjectManager? SpawnObjectManager => _MapSettings.SpawnObjectManager;
    public ChargerPoolManager? ChargerPoolManager => _MapSettings.ChargerPoolManager;
    public EnemyBulletManager? EnemyBulletManager => _MapSettings.EnemyBulletManager;
    public BarrierPoolManager? BarrierPoolManager => _MapSettings.BarrierPoolManager;
    public MobPoolManager? MobPoolManager => _MapSettings.MobPoolManager;
    public MobFlavorListener? MobFlavorListener => _MapSettings.MobFlavorListener;
    public MobSpawnerManager MobSpawnerManager { get; } = new();
    public ShaderVariantPrewarmCamera? ShaderVariantPrewarmCamera => _MapSettings.ShaderVariantPrewarmCamera;
    public TimelineInitializer? TimelineInitializer => _MapSettings.TimelineInitializer;

    public bool IsIngame() => MapData?.IsIngameMap() == true;

    /// <summary>The display name, such as Chapter2-3; null for maps outside the story.</summary>
    public string? GetCurrentMapName() => IsIngame() && MapData!.HasScoreParam() ? MapData.GetDisplayName("Chapter") : null;

    public int GetClearTimeMs() => ClearTimeSecond * 1000 + (int)(ClearTimeSubsecond * 1000);
    public bool IsClearTimePaused() => _clearTimePauseStackCount > 0;

    /// <summary>Pauses are counted: each pause needs a matching resume.</summary>
    public void SetClearTimePause(bool isPause)
    {
        if (isPause) _clearTimePauseStackCount++;
        else if (_clearTimePauseStackCount > 0) _clearTimePauseStackCount--;
    }

    /// <summary>Opens the grab tutorial after a delay, if the hold-to-grip option is on.</summary>
    public void OpenGrabTutorial(float waitTime)
    {
        if (SaveDataManager.Instance.SystemData.PlayerHoldToGrip) Run(Open());

        IEnumerator<Wait> Open()
        {
            yield return Wait.Seconds(waitTime);
            Player.Instance.OpenGrabTutorial();
        }
    }

    public void ResetMobDeadIntervalTimer() => MobDeadIntervalTimer = 0;

    protected override void Start() => CurrentState = State.Loading;

    protected override void Step()
    {
        MobDeadIntervalTimer += Clock.Delta;
        if (!IsClearTimePaused()) CountClearTime(Clock.Delta);
    }

    /// <summary>The clear time is capped just below one hour.</summary>
    void CountClearTime(float delta)
    {
        ClearTimeSubsecond += delta;
        while (ClearTimeSubsecond > 1)
        {
            ClearTimeSubsecond--;
            if (++ClearTimeSecond < ClearTimeMaxSec) continue;
            ClearTimeSecond = ClearTimeMaxSec - 1;
            ClearTimeSubsecond = 0.9f;
            return;
        }
    }
}
