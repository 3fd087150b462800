namespace Game;

/// <summary>A part of a map. Its start wakes what waits there for the player, its end opens the way on.</summary>
public sealed class Area : Component
{
    public int _ID = -1;

    /// <summary>The map whose scene holds it, if not the one that lists it.</summary>
    [Names(Named.Map)] public string _MapID = "";
    public Action? _StartEvent;

    /// <summary>Also called for every area before the one in which a saved game goes on.</summary>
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
        if (Player.IsExists) Player.Instance.SetRestorePoint(PlayerStart.Position, PlayerStart.Rotation);
    }

    public void ClearArea()
    {
        if (IsCleared) return;
        Log.Info($"エリア {_ID} クリア処理");
        _ClearEvent?.Invoke();
        IsCleared = true;
    }

    /// <summary>Begins here with everybody in their places.</summary>
    public void JumpTo()
    {
        if (Player.IsExists)
        {
            Player.Instance.Transform.Pose = PlayerStart.Pose;
            Player.Instance.EnterMap(isIngame: true);
        }
        if (Partner.IsExists)
        {
            Map.Place(Partner.Instance, PartnerStart, _FettersStartPoint);
            Partner.Instance.Reset(keepMasks: false);
        }
        StartArea();
    }

    Transform PlayerStart => _PlayerStartPoint ?? OwnPlace("プレイヤー開始位置未設定");
    Transform PartnerStart => _PartnerStartPoint ?? OwnPlace("パートナー開始位置未設定");

    Transform OwnPlace(string reason)
    {
        Log.Warning($"{reason}: {Object}");
        return Transform;
    }
}
