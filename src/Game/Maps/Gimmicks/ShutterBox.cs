namespace Game;

/// <summary>When shutters open and close.</summary>
public sealed class ShutterBoxSO : SODictionary<ShutterBoxSO.Data>
{
    public sealed class Data
    {
        public string Id = "";
        public bool StartOpenState;

        /// <summary>Seconds for which it stays so.</summary>
        public float OpenTime, CloseTime;
    }

    public override string GetId(Data row) => row.Id;
}

/// <summary>Opens and closes by a timetable; its own machine moves it.</summary>
public sealed class ShutterBox : Component
{
    public StateMachine _MoveLogicFSM = null!;

    ShutterBoxSO.Data? _timetable;
    bool _isOpening;
    float _stateRestTime;

    public ShutterBoxSO? ShutterBoxSO { get; set; }

    public void SetAutoControl(string id)
    {
        if (ShutterBoxSO == null) Log.Warning($"{Name} は ShutterBoxManager の管理外です");
        else if (!ShutterBoxSO.TryGet(id, out var row)) Log.Warning($"{id} は ShutterBoxSO に定義されていません");
        else
        {
            _timetable = row;
            ChangeState(row.StartOpenState);
        }
    }

    protected override void Step()
    {
        if (_timetable == null) return;
        _stateRestTime -= Clock.Delta;
        if (_stateRestTime <= 1e-5f) ChangeState(!_isOpening);
    }

    void ChangeState(bool isOpen)
    {
        _isOpening = isOpen;
        _stateRestTime = isOpen ? _timetable!.OpenTime : _timetable!.CloseTime;
        _MoveLogicFSM.Send(isOpen ? "ON" : "OFF");
    }
}

public sealed class ShutterBoxManager : Component
{
    public ShutterBoxSO? _ShutterBoxSO;
    public StateMachine? _EventFSM;
    public ShutterBox[] _ShutterBoxList = [];

    public void SendEvent(string eventName) => _EventFSM?.Send(eventName);

    protected override void Wake()
    {
        foreach (var box in _ShutterBoxList) box.ShutterBoxSO = _ShutterBoxSO;
    }
}

public sealed class ShutterBoxSetAutoControl : InstantAction
{
    public Var<SceneObject?> ShutterBoxObject;
    public Var<string> Id;

    protected override void Run() => ShutterBoxObject.Value.Alive()?.Get<ShutterBox>()?.SetAutoControl(Id.Value);
}
