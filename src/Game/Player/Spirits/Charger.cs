using Game.Effect;

namespace Game;

/// <summary>A source of spirits of one element. It stays empty until the spirit taken from it has left the hand.</summary>
public sealed partial class Charger : Pointable
{
    const int MaxSpiritCount = 1;

    public Spirit.SpiritType _SpiritType;

    /// <summary>Played on recharging, on giving a spirit, and on being disabled or decomposed.</summary>
    public Director? _EnableTimeline, _DisableTimeline, _DecomposeTimeline;

    /// <summary>The trail that flies to the hand. Started by the disable timeline.</summary>
    public TrailBallEffect? _TrailBallEffect;

    /// <summary>Seconds from the start of each timeline during which the charger can't be used.</summary>
    public float _EnableDeadTime = 1.5f, _DisableDeadTime = 1.5f;
    public Renderer? _MeshRenderer;
    public Collider? _Collider;

    /// <summary>A larger aim target, enabled only while a hand holds a spirit that this charger can level up.</summary>
    public Collider? _Lv2Collider;

    static readonly PerGame<List<Charger>> All = new(() => []);

    readonly List<Spirit> _activeSpirits = [];
    int _spiritCount = MaxSpiritCount;
    SpiritPool? _pool;
    Routine? _deadTimeTimer;

    /// <summary>The flag is true when the new spirit levels up a held one.</summary>
    public event Action<Charger, bool>? OnSpiritCreated;

    public Spirit.SpiritType SpiritType => _SpiritType;
    public Collider? Lv1Collider => _Collider;

    /// <summary>State of the last spirit: absorbed by a hand, or released from it.</summary>
    public bool IsSpiritAbsorbed { get; set; }
    public bool IsSpiritReleased { get; set; }

    /// <summary>The charger is used up until it is reset.</summary>
    public bool IsDecomposed { get; set; }

    public override bool IsEnabled
    {
        get => _spiritCount > 0 && base.IsEnabled && _deadTimeTimer == null && !IsDecomposed && !IsBeingRemoved;
        set => base.IsEnabled = value;
    }

    /// <summary>Only for the time until its spirit is back.</summary>
    public override ClickRefusal Refusal =>
        base.IsEnabled && !IsEnabled && !IsDecomposed && !IsBeingRemoved ? ClickRefusal.ChargerEmpty : ClickRefusal.None;

    /// <summary>Lets a spirit fly over every charger. Their colliders are large, to be easy to point at, and would stop it.</summary>
    public static void LetPass(Collider[] spirit)
    {
        foreach (var charger in All.Value)
            if (charger._Collider is { } collider)
                foreach (var part in spirit) Physics.IgnorePair(part, collider);
    }

    /// <summary>Whether a charger of the element stands near the point, even if it is empty for the moment.</summary>
    public static bool IsAnyNear(Spirit.SpiritType element, Vector3 point, float metres)
    {
        foreach (var charger in All.Value)
            if (charger._SpiritType == element && charger.Object.Active && !charger.IsDecomposed
                && Vector3.Distance(charger.Transform.Position, point) < metres)
                return true;
        return false;
    }

    public bool IsLv1Collider(Collider? collider) => collider != null && collider == _Collider;
    public bool IsLv2Collider(Collider? collider) => collider != null && collider == _Lv2Collider && collider != _Collider;

    /// <summary>Whether the collider is the aim target of a charger without a spirit: one can aim at what stands behind it.</summary>
    public static bool IsEmptyTarget(Collider collider) => collider.Object.Layer == Const.LayerPointable
        && collider.Object.Get<Charger>() is { IsEnabled: false } charger && charger.IsLv1Collider(collider);

    /// <summary>Rents a spirit and aims the trail effect at the target. Returns null when the map has no pool for the element.</summary>
    public Spirit? CreateSpirit(Transform target, bool isLevelUp)
    {
        _pool ??= Map.Current?.SpiritPoolManager?.GetSpiritPool(_SpiritType);
        if (_pool == null)
        {
            Log.Error($"{_SpiritType}が所属するプールがマップに存在しません");
            return null;
        }
        var spirit = _pool.Rent();
        spirit.Transform.Position = Transform.Position;
        OnSpiritCreated?.Invoke(this, isLevelUp);
        spirit.OnRelease += OnSpiritReleased;
        _TrailBallEffect?.SetTarget(target);
        SetSpiritCount(_spiritCount - 1);
        IsSpiritAbsorbed = true;
        CheckEnableLv2Collider();
        _activeSpirits.Add(spirit);
        return spirit;
    }

    /// <summary>Uses the charger up.</summary>
    public void Decompose()
    {
        IsDecomposed = true;
        UnsubscribeFromSpirits();
        StopEffects();
        CheckEnableLv2Collider();
        _DecomposeTimeline?.Play();
    }

    public void ResetCharger()
    {
        IsSpiritReleased = IsSpiritAbsorbed = IsDecomposed = false;
        _spiritCount = MaxSpiritCount;
        UnsubscribeFromSpirits();
        StopEffects();
        StopRemoval();
        if (_MeshRenderer != null) _MeshRenderer.Enabled = true;
        if (_Collider != null) _Collider.Enabled = true;
        CheckEnableLv2Collider();
    }

    protected override void OnPointableEnabled()
    {
        _EnableTimeline?.Play();
        CheckEnableLv2Collider();
    }

    protected override void OnPointableDisabled()
    {
        base.OnPointableDisabled();
        _DecomposeTimeline?.Play();
        CheckEnableLv2Collider();
    }

    protected override void Start()
    {
        All.Value.Add(this);
        Player.Instance.AddHoldSpiritChangedListener(CheckEnableLv2Collider);
        CheckEnableLv2Collider();
    }

    protected override void OnDestroy()
    {
        All.Value.Remove(this);
        if (Player.IsExists) Player.Instance.RemoveHoldSpiritChangedListener(CheckEnableLv2Collider);
        UnsubscribeFromSpirits();
        base.OnDestroy();
    }

    void OnSpiritReleased(Spirit spirit, bool isShot)
    {
        spirit.OnRelease -= OnSpiritReleased;
        _activeSpirits.Remove(spirit);
        StopEffects();
        SetSpiritCount(_spiritCount + 1);
        IsSpiritReleased = true;
        IsSpiritAbsorbed = false;
        CheckEnableLv2Collider();
    }

    void SetSpiritCount(int count)
    {
        _spiritCount = count;
        if (count <= 0)
        {
            _EnableTimeline?.Stop();
            Play(_DisableTimeline, _DisableDeadTime);
            return;
        }
        _DisableTimeline?.Stop();
        if (IsEnabled) Play(_EnableTimeline, _EnableDeadTime);
    }

    /// <summary>Plays a timeline and blocks the charger for the dead time.</summary>
    void Play(Director? timeline, float deadTime)
    {
        if (timeline == null) return;
        timeline.Play();
        _deadTimeTimer?.Stop();
        _deadTimeTimer = deadTime <= 0 ? null : Timers.After(this, deadTime, () =>
        {
            _deadTimeTimer = null;
            CheckEnableLv2Collider();
        });
    }

    void StopEffects()
    {
        _deadTimeTimer?.Stop();
        _deadTimeTimer = null;
        _DisableTimeline?.Stop();
        _EnableTimeline?.Stop();
        _TrailBallEffect?.Stop();
    }

    void UnsubscribeFromSpirits()
    {
        foreach (var spirit in _activeSpirits) spirit.OnRelease -= OnSpiritReleased;
        _activeSpirits.Clear();
    }

    /// <summary>Call after any change that may affect whether this charger can level up a held spirit.</summary>
    void CheckEnableLv2Collider()
    {
        if (_Lv2Collider == null) return;
        _Lv2Collider.Enabled = IsEnabled && _Collider is { Enabled: true }
            && (CanLevelUp(Player.Instance.LeftHandDevice) || CanLevelUp(Player.Instance.RightHandDevice));
    }

    /// <summary>Whether the hand holds a spirit that this charger would level up.</summary>
    internal bool CanLevelUp(HandDevice hand) => hand.HoldSpirit is { IsLevelUp: false } spirit && spirit.Type == _SpiritType;
}
