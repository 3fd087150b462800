namespace Game;

/// <summary>A hidden target. Hitting it raises the map's score.</summary>
public sealed class SecretPoint : Component
{
    const string FirstSecretPointFlavorEventName = "FIRST_SECRET_POINT";
    const string MoreSecretPointAfterClearFlavorEventName = "MORE_SECRET_POINT_AFTER_CLEAR";

    /// <summary>Unique within the scenes of a map.</summary>
    public int _ID = -1;
    public SceneObject? _MeshRoot, _HitEffect;

    /// <summary>Receives an event when the partner should comment on the find.</summary>
    public StateMachine? _FlavorEventFSM;

    public int ID => _ID;

    public void Obtain()
    {
        _MeshRoot?.SetActive(false);
        _HitEffect?.SetActive(true);
        if (Map.Current is not { } map) return;
        map.AddSecretPoint(_ID);
        CheckFlavors(map);
    }

    /// <summary>Hides a point that was already found, without the hit effect.</summary>
    public void Hide()
    {
        _MeshRoot?.SetActive(false);
        _HitEffect?.SetActive(false);
    }

    public void RegisterSecretPoint(Map map) => map.RegisterSecretPoint(this);
    public void SendFlavorEvent(string eventName) => _FlavorEventFSM?.Send(eventName);

    protected override void Start() => Timers.Run(this, Register());

    IEnumerator<Wait> Register()
    {
        while (Map.Current == null) yield return Wait.Frame;
        RegisterSecretPoint(Map.Current);
    }

    /// <summary>The partner comments on the first find in a save slot, and once more on a find after the game was cleared.</summary>
    void CheckFlavors(Map map)
    {
        if (SaveDataManager.Instance.GetCurrentUserData() is not { } slot) return;

        var before = slot.CurrentSecretPoint;
        var now = map.ObtainedSecretPoints.Count;
        if (before == 0 && now == 1)
        {
            SendFlavorEvent(FirstSecretPointFlavorEventName);
            return;
        }
        var isPlayed = slot.IsMoreSecretPointAfterClearFlavorPlayed || map.TempIsMoreSecretPointAfterClearFlavorPlayed;
        if (!slot.IsGameCleared || isPlayed || before == 0 && now <= 1) return;
        SendFlavorEvent(MoreSecretPointAfterClearFlavorEventName);
        map.TempIsMoreSecretPointAfterClearFlavorPlayed = true;
    }
}
