namespace Game;

/// <summary>The table of shutter timings.</summary>
public sealed class ShutterBoxSO : SODictionary<ShutterBoxSO.Data>
{
    public sealed class Data
    {
        public string Id = "";
        public bool StartOpenState;

        /// <summary>Seconds that the shutter stays open and closed.</summary>
        public float OpenTime, CloseTime;
    }

    public override string GetId(Data row) => row.Id;
}

/// <summary>A shutter that opens and closes on a timer. Its state machine does the movement.</summary>
public sealed class ShutterBox : Component
{
    public StateMachine _MoveLogicFSM = null!;

    ShutterBoxSO.Data? _timings;
    bool _isOpening;
    float _remainingSeconds;

    public ShutterBoxSO? ShutterBoxSO { get; set; }

    public void SetAutoControl(string id)
    {
        if (ShutterBoxSO == null) Log.Warning($"{Name} は ShutterBoxManager の管理外です");
        else if (!ShutterBoxSO.TryGet(id, out var row)) Log.Warning($"{id} は ShutterBoxSO に定義されていません");
        else
        {
            _timings = row;
            ChangeState(row.StartOpenState);
        }
    }

    protected override void Step()
    {
        if (_timings == null) return;
        _remainingSeconds -= Clock.Delta;
        if (_remainingSeconds <= 1e-5f) ChangeState(!_isOpening);
    }

    void ChangeState(bool isOpen)
    {
        _isOpening = isOpen;
        _remainingSeconds = isOpen ? _timings!.OpenTime : _timings!.CloseTime;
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
