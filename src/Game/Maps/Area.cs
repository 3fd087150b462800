namespace Game;

/// <summary>A section of a map. Starting it activates its content; clearing it opens the path to the next one.</summary>
public sealed class Area : Component
{
    public int _ID = -1;

    /// <summary>The map whose scene contains this area, if not the map that lists it.</summary>
    [Names(Named.Map)] public string _MapID = "";
    public Action? _StartEvent;

    /// <summary>Also invoked for every area before the one at which a saved game resumes.</summary>
    public Action? _ClearEvent;
    public Transform? _PlayerStartPoint, _PartnerStartPoint, _FettersStartPoint;
    public MobSpawner[] _MobSpawners = [];

    public int ID => _ID;
    public string MapID => _MapID;
    public bool IsStarted { get; private set; }
    public bool IsCleared { get; set; }

    public void StartArea()
    {
        if (IsStarted) return;
        Log.Info($"エリア {_ID} 開始処理");
        _StartEvent?.Invoke();
        IsStarted = true;
        Player.Instance.SetRestorePoint(PlayerStart.Position, PlayerStart.Rotation);
    }

    public void ClearArea()
    {
        if (IsCleared) return;
        Log.Info($"エリア {_ID} クリア処理");
        _ClearEvent?.Invoke();
        IsCleared = true;
    }

    /// <summary>Moves player, partner and fetters to their start points and starts the area.</summary>
    public void JumpTo()
    {
        Player.Instance.Transform.Pose = PlayerStart.Pose;
        Player.Instance.EnterMap(isIngame: true);
        Map.TeleportPartner(Partner.Instance, PartnerStart, _FettersStartPoint);
        Partner.Instance.Reset(keepMasks: false);
        StartArea();
    }

    Transform PlayerStart => _PlayerStartPoint ?? WarnAndUseOwnTransform("プレイヤー開始位置未設定");
    Transform PartnerStart => _PartnerStartPoint ?? WarnAndUseOwnTransform("パートナー開始位置未設定");

    Transform WarnAndUseOwnTransform(string reason)
    {
        Log.Warning($"{reason}: {Object}");
        return Transform;
    }
}
