using Game.Effect;

namespace Game;

/// <summary>A source from which a hand takes spirits of one element. It is empty until what it gave has left the hand.</summary>
public sealed partial class Charger : Pointable
{
    const int MaxSpiritCount = 1;

    public Spirit.SpiritType _SpiritType;

    /// <summary>Played when it can be used again, when its spirit is taken, and when it is of no more use.</summary>
    public Director? _EnableTimeline, _DisableTimeline, _DecomposeTimeline;

    /// <summary>Flies to the hand. The sequence of the taking starts it.</summary>
    public TrailBallEffect? _TrailBallEffect;

    /// <summary>Seconds after the start of a sequence in which nothing can be taken.</summary>
    public float _EnableDeadTime = 1.5f, _DisableDeadTime = 1.5f;
    public Renderer? _MeshRenderer;
    public Collider? _Collider;

    /// <summary>Easier to hit, and there only for a hand whose spirit it can make stronger.</summary>
    public Collider? _Lv2Collider;

    readonly List<Spirit> _activeSpirits = [];
    int _spiritCount = MaxSpiritCount;
    SpiritPool? _pool;
    Routine? _block;

    /// <summary>With true, the spirit makes one of its kind stronger.</summary>
    public event Action<Charger, bool>? OnSpiritCreated;

    public Spirit.SpiritType SpiritType => _SpiritType;
    public Collider? Lv1Collider => _Collider;

    /// <summary>What became of its last spirit: it was taken, and it has left the hand.</summary>
    public bool IsSpiritAbsorbed { get; set; }
    public bool IsSpiritReleased { get; set; }

    /// <summary>It will never give a spirit again.</summary>
    public bool IsDecomposed { get; set; }

    public override bool IsEnabled
    {
        get => _spiritCount > 0 && base.IsEnabled && _block == null && !IsDecomposed && !IsBeingRemoved;
        set => base.IsEnabled = value;
    }

    public bool IsLv1Collider(Collider? collider) => collider != null && collider == _Collider;
    public bool IsLv2Collider(Collider? collider) => collider != null && collider == _Lv2Collider && collider != _Collider;

    /// <summary>Gives its spirit away, to fly to that place.</summary>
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

    /// <summary>Ends it for good.</summary>
    public void Decompose()
    {
        IsDecomposed = true;
        ForgetSpirits();
        StopEffects();
        CheckEnableLv2Collider();
        _DecomposeTimeline?.Play();
    }

    /// <summary>Makes it like new.</summary>
    public void ResetCharger()
    {
        IsSpiritReleased = IsSpiritAbsorbed = IsDecomposed = false;
        _spiritCount = MaxSpiritCount;
        ForgetSpirits();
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
        if (Player.IsExists) Player.Instance.AddHoldSpiritChangedListener(CheckEnableLv2Collider);
        CheckEnableLv2Collider();
    }

    protected override void OnDestroy()
    {
        if (Player.IsExists) Player.Instance.RemoveHoldSpiritChangedListener(CheckEnableLv2Collider);
        ForgetSpirits();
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

    /// <summary>Plays a sequence and can't be used during the first part of it.</summary>
    void Play(Director? timeline, float deadTime)
    {
        if (timeline == null) return;
        timeline.Play();
        _block?.Stop();
        _block = deadTime <= 0 ? null : Timers.After(this, deadTime, () =>
        {
            _block = null;
            CheckEnableLv2Collider();
        });
    }

    void StopEffects()
    {
        _block?.Stop();
        _block = null;
        _DisableTimeline?.Stop();
        _EnableTimeline?.Stop();
        _TrailBallEffect?.Stop();
    }

    void ForgetSpirits()
    {
        foreach (var spirit in _activeSpirits) spirit.OnRelease -= OnSpiritReleased;
        _activeSpirits.Clear();
    }

    /// <summary>After all that may have changed whether a hand's spirit can be made stronger here.</summary>
    void CheckEnableLv2Collider()
    {
        if (_Lv2Collider == null) return;
        _Lv2Collider.Enabled = IsEnabled && _Collider is { Enabled: true } && Player.IsExists
            && (CanStrengthen(Player.Instance.LeftHandDevice) || CanStrengthen(Player.Instance.RightHandDevice));
    }

    bool CanStrengthen(HandDevice hand) => hand.HoldSpirit is { IsLevelUp: false } spirit && spirit.Type == _SpiritType;
}
