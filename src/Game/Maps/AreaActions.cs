namespace Game;

/// <summary>Starts an area, at once or after a delay in seconds.</summary>
public sealed class AreaStartAction : FsmAction
{
    public OwnerOr AreaOwner;
    public float Delay;

    float _remainingSeconds;

    public override void Enter()
    {
        _remainingSeconds = Delay;
        if (_remainingSeconds <= 0) StartArea();
    }

    public override void Step()
    {
        _remainingSeconds -= Clock.Delta;
        if (_remainingSeconds <= 0) StartArea();
    }

    void StartArea()
    {
        AreaOwner.Of(this)?.Get<Area>()?.StartArea();
        Finish();
    }
}

public sealed class AreaIsCleared : TestAction
{
    public OwnerOr AreaOwner;

    protected override bool Test() => AreaOwner.Of(this)?.Get<Area>()?.IsCleared == true;
}

/// <summary>Tests whether a saved game was resumed at this area.</summary>
public sealed class IsAreaProgress : InstantAction
{
    public Var<int> AreaID = -1;
    [Names(Named.Event)] public string? TrueEvent, FalseEvent;

    protected override void Run()
    {
        if (Map.Current is not { } map || !map.IsIngame())
            FsmActionUtils.LogWarning(this, $"現在マップを取得できなかった、もしくはIngameマップではない {Map.Current?.Name}");
        else if (AreaID.Value < 0) FsmActionUtils.LogWarning(this, "AreaID 未設定");
        else Send(map.AreaProgressID == AreaID.Value ? TrueEvent : FalseEvent);
    }
}

/// <summary>Clears an area and saves progress at the next one. The last area of a map must be cleared without saving.</summary>
public sealed class ClearArea : InstantAction
{
    const float DuckingFadeSeconds = 0.4f;

    public Var<SceneObject?> AreaObject;
    public bool SaveProgress = true;
    [Names(Named.Sound)] public Var<string> JingleId = "SE_MAP_AREA_CLEAR_JINGLE";

    protected override void Run()
    {
        var area = AreaObject.Value.Alive()?.Get<Area>();
        area?.ClearArea();
        PlayJingle();
        if (!SaveProgress) return;
        if (FindSaveError(area) is { } error) Log.Error($"{Machine}: {error}");
        else if (SaveDataManager.Instance.GetCurrentUserData() is { } slot) Save(Map.Current!, Map.Current!.GetNextArea(area!.ID)!, slot);
    }

    static string? FindSaveError(Area? area)
    {
        if (area == null) return "Area = null";
        if (!SaveDataManager.IsExists) return "SaveDataManager が存在しない";
        if (Map.Current?.IsIngame() != true) return "インゲームMapではない";
        return Map.Current.GetNextArea(area.ID) == null ? $"エリア {area.ID} の次のエリアがない" : null;
    }

    void PlayJingle()
    {
        if (string.IsNullOrEmpty(JingleId.Value)) return;
        if (SoundManager.Instance.Play2D(JingleId.Value) is { } jingle) SoundManager.Instance.StartDucking(0, DuckingFadeSeconds, jingle);
    }

    void Save(Map map, Area next, UserData slot)
    {
        var row = map.MapData!;
        slot.AreaProgress = new UserData.AreaProgressRecord
        {
            MapID = row.StartMapId,
            AreaID = next.ID,
            Run = map.CurrentRun,
        };
        if (map.TempIsMoreSecretPointAfterClearFlavorPlayed) slot.IsMoreSecretPointAfterClearFlavorPlayed = true;
        slot.CurrentMap = next.MapID == "" ? row.Id : next.MapID;
        slot.CurrentStartMap = row.StartMapId;
        SaveDataManager.Instance.SaveCurrentUserData();
        if (slot.CurrentMap != row.Id) GameManager.Instance.SetRetryMap(slot.CurrentMap);
        var progress = $"時間 {map.GetClearTimeMs()}ms 隠しボール {map.ObtainedSecretPoints.Count}";
        FsmActionUtils.Log(this, $"エリア進捗保存 ({map.Name} Area {next.ID}) {progress}");
    }
}
