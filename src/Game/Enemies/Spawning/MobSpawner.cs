namespace Game;

/// <summary>
/// Owns one mob for all its lives. It opens when it starts. If the mob drops a charger, the spawner watches it and brings the mob back once
/// it is used or ignored; otherwise the spawner closes, which deactivates its object.
/// </summary>
public sealed class MobSpawner : Component
{
    const float RespawnEffectSeconds = 2;

    /// <summary>Allows for rounding errors under rotated parents.</summary>
    const float MinLevelUpY = 0.9999f;

    public string _ParamId = "";
    public List<Transform> _WanderingMovePointList = [];
    public MobParamSO _MobParamSO = null!;

    /// <summary>Shown while a respawn is pending, and at the mob when it comes back.</summary>
    public SceneObject? _PrepareRespawnEffect, _RespawnEffect;

    /// <summary>Makes the next <see cref="SpawnMob"/> raise <see cref="OnRespawn"/> too.</summary>
    public bool IsInvokeSpawnEvent;

    /// <summary>Tells whether the respawn spot is in view. If it isn't, a delayed respawn invokes the event below.</summary>
    public VisibleStateProvider? _VisibleStateProvider;
    public Action? _PrepareRespawnOnOutOfSightEvent;

    /// <summary>Shown where a charger is about to appear; indexed by element.</summary>
    public SceneObject[] _ChargerAppearEffects = [];
    public float _ChargerAppearTime = 1.5f;

    /// <summary>Opening waits a random time of up to this many seconds.</summary>
    public float _SpawnRandomDelayTime;
    public bool _CheckSpawnSpace = true;

    /// <summary>The mob notices targets through walls, and only tests its line of sight before it attacks.</summary>
    public bool _SkipDetectionRayCast;
    public bool _MoveHighPrecision;
    public bool _PlayPraiseKillFlavor = true;

    /// <summary>An old charger may still be dissolving when the next one is dropped.</summary>
    readonly List<Charger> _chargers = [];
    MobParamSO.Data? _row;
    MobPool? _pool;
    Map? _map;

    /// <summary>The pending spawn, or the life of the dropped charger up to the respawn.</summary>
    Routine? _cycle;
    bool _wasOpened, _isClosing, _isAttackStopped;

    /// <summary>The mob lives, or has died without <see cref="OnDeath"/> having been raised.</summary>
    bool _owesDeathReport;

    /// <summary>Raised once for each kill, when the mob has vanished.</summary>
    public event Action? OnDeath;
    public event Action? OnRespawn;

    public Mob? Mob { get; private set; }
    public Mob? LivingMob => Mob.Alive() is { IsAlive: true, Object.Active: true } mob ? mob : null;
    public bool HasDroppedCharger => _chargers.Count > 0;
    public bool IsTilted { get; private set; }
    public bool MoveHighPrecision => _MoveHighPrecision;
    public bool PlayPraiseKillFlavor => _PlayPraiseKillFlavor;

    bool IsMobGone => Mob is not { Object.ActiveSelf: true };

    public MobParamSO.Data? GetMobParamData() => _row;
    public bool IsClosed() => _isClosing && !Object.ActiveSelf;

    public bool TryGetParam([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out MobParamSO.Data? row) =>
        _MobParamSO.TryGet(_ParamId, out row);

    public void SetParamID(string id)
    {
        _ParamId = id;
        if (!TryGetParam(out _row)) Log.Error($"ID[{id}]は不正です");
    }

    /// <summary>Spawns the mob as soon as a map is loaded and the random delay has passed.</summary>
    public void Open()
    {
        if (!Initialize()) return;
        _wasOpened = true;
        _isClosing = false;
        StartCycle(SpawnWhenReady());
    }

    public void SpawnMob()
    {
        if (!Initialize()) return;
        _wasOpened = true;
        _isClosing = _isAttackStopped = false;
        _cycle?.Stop();
        Object.SetActive(true);
        var raisesEvent = IsInvokeSpawnEvent;
        IsInvokeSpawnEvent = false;
        PlaceMob(previousCharger: null, raisesEvent);
    }

    /// <summary>Kills the mob and dissolves its charger. The spawner is closed once both are gone.</summary>
    public void RequestClose()
    {
        _isClosing = _wasOpened = true;
        _cycle?.Stop();
        _PrepareRespawnEffect?.SetActive(false);
        _RespawnEffect?.SetActive(false);
        HideChargerAppearEffects();
        Mob?.ForceDeath();
        foreach (var charger in _chargers)
            if (!charger.IsBeingRemoved) charger.ForceDeleteCharger(() => OnDeletedCharger(charger));
        TryClose();
    }

    /// <summary>Keeps the mob from attacking, also after respawns, until the spawner is opened again.</summary>
    public void StopMobAttack()
    {
        _isAttackStopped = true;
        Mob?.SetAttackFlag(false);
    }

    /// <summary>Called by the mob as it begins to die.</summary>
    public void RequestCharger(Spirit.SpiritType chargerSpiritType)
    {
        if (_isClosing || Mob == null) return;
        if (!_row!.DropCharger)
        {
            Log.Error("Chargerを落とさないタイプにリクエストが実行されました");
            return;
        }
        HideChargerAppearEffects();
        ShowAtMob(_ChargerAppearEffects.ElementAtOrDefault((int)chargerSpiritType));
        StartCycle(DropCharger(_row));
    }

    /// <summary>Called by the mob when it has vanished.</summary>
    public void OnDeadMob(Mob mob)
    {
        // A kill counts even if the spawner has begun to close since; a death by closing does not.
        if (!_isClosing || mob.HitPoint <= 0) ReportDeath();
        if (_isClosing) TryClose();
        else if (!_row!.DropCharger && IsMobGone) RequestClose();
    }

    protected override void Start()
    {
        if (!Initialize()) return;
        if (!_row!.DropCharger || _row.NoRespawnAfterDrop) _VisibleStateProvider?.Object.SetActive(false);
        if (_ParamId == "") RequestClose();
        else if (!_wasOpened) Open();
        Timers.Run(this, Register());
    }

    protected override void OnDestroy()
    {
        _map?.MobSpawnerManager.Unregister(this);
        if (Mob.Alive() is { } mob && _pool is { IsDisposed: false }) _pool.Return(mob);
    }

    bool Initialize()
    {
        IsTilted = Transform.Up.Y < MinLevelUpY;
        if (_row != null || TryGetParam(out _row)) return true;
        Log.Error($"MobID[{_ParamId}]は {nameof(MobParamSO)} に存在しません");
        Object.SetActive(false);
        return false;
    }

    /// <summary>A coroutine that finishes synchronously is not stored, so that it can't overwrite a cycle that it has started.</summary>
    void StartCycle(IEnumerator<Wait> steps)
    {
        _cycle?.Stop();
        if (Timers.Run(this, steps) is { IsDone: false } running) _cycle = running;
    }

    IEnumerator<Wait> Register()
    {
        while ((_map = Map.Current) == null) yield return Wait.Frame;
        _map.MobSpawnerManager.Register(this);
    }

    IEnumerator<Wait> SpawnWhenReady()
    {
        while (Map.Current == null) yield return Wait.Frame;
        if (_SpawnRandomDelayTime > 0) yield return Wait.Seconds(Rng.Range(0, _SpawnRandomDelayTime));
        SpawnMob();
    }

    void PlaceMob(Transform? previousCharger, bool raisesRespawnEvent)
    {
        if (Mob is { HitPoint: <= 0 }) ReportDeath();
        if (Mob != null) Mob.ResetMob();
        else if (!TryRentMob(_row!))
        {
            RequestClose();
            return;
        }

        var mob = Mob!;
        mob.Transform.Pose = (previousCharger ?? Transform).Pose;
        if (_CheckSpawnSpace && !IsTilted)
            mob.Transform.Position = new SpawnSpotFinder(mob, needsGround: _row!.MoveType != Mob.MoveType.Fly).Find();
        mob.EnterProcess(_row!, _WanderingMovePointList, _SkipDetectionRayCast);
        mob.SetAttackFlag(!_isAttackStopped);
        _owesDeathReport = true;
        if (raisesRespawnEvent) OnRespawn?.Invoke();
    }

    bool TryRentMob(MobParamSO.Data row)
    {
        _pool = Map.Current?.MobPoolManager?.GetMobPool(row.Species);
        if ((Mob = _pool?.Rent()) is not { } mob) return false;
        mob.Transform.SetParent(Transform);
        mob.SetSpawner(this);
        // The mob woke in its pool, where it couldn't know whether its spawner is tilted.
        mob.ResetMob();
        mob.SetHandlers(CreateMove(mob, row), CreateAttack(mob, row));
        return true;
    }

    IMobMove? CreateMove(Mob mob, MobParamSO.Data row) => row.MoveType switch
    {
        Mob.MoveType.Stationary => new MobMoveStationary(mob, row, Transform, IsTilted),
        Mob.MoveType.Walk => new MobMoveWalk(mob, row),
        Mob.MoveType.Drive => new MobMoveDrive(mob, row),
        Mob.MoveType.Fly => new MobMoveFly(mob, row, Transform.Position),
        _ => Fail<IMobMove>($"未実装の移動タイプです : {row.Id} - {row.MoveType}"),
    };

    static IMobAttack? CreateAttack(Mob mob, MobParamSO.Data row) => row.AttackType switch
    {
        Mob.AttackType.Melee => new MobAttackMelee(mob, row),
        Mob.AttackType.Shooter => new MobAttackShootNormal(mob, row),
        Mob.AttackType.FastShooter => new MobAttackShootFast(mob, row),
        Mob.AttackType.LargeShooter => new MobAttackShootLarge(mob, row),
        _ => Fail<IMobAttack>($"未実装の攻撃タイプです : {row.AttackType}"),
    };

    /// <summary>Logs an error and returns null.</summary>
    static T? Fail<T>(string error) where T : class
    {
        Log.Error(error);
        return null;
    }

    IEnumerator<Wait> DropCharger(MobParamSO.Data row)
    {
        yield return Wait.Seconds(_ChargerAppearTime);
        var charger = PlaceCharger(row.DeadPopSpiritType);
        var secondsToRevival = row.NonTouchChargerRespawnTime > 0 ? row.NonTouchChargerRespawnTime : float.PositiveInfinity;

        // The charger is usable before the mob has vanished, but only then may the mob come back.
        while (!IsMobGone || charger is { IsSpiritReleased: false } && (IsInUse(charger) || secondsToRevival > 0))
        {
            yield return Wait.Frame;
            if (!Partner.IsCureUnderWay) secondsToRevival -= Clock.Delta;
        }
        if (charger == null)
        {
            RequestClose();
            yield break;
        }

        var isUsed = charger.IsSpiritReleased;
        if (!charger.DeleteCharger(() => OnDeletedCharger(charger)) && isUsed) yield break;
        if (row.NoRespawnAfterDrop) RequestClose();
        else if (!isUsed) RespawnMob(charger.Transform, "SE_MOB_REVIVE");
        else yield return Wait.Steps(RespawnAfter(row.SpiritReleasedRespawnTime));
    }

    /// <summary>A charger stays while it is aimed at, or the click meant for it would shoot at the mob that takes its place.</summary>
    static bool IsInUse(Charger charger) => charger.IsSpiritAbsorbed || charger.PointingCount > 0;

    Charger? PlaceCharger(Spirit.SpiritType element)
    {
        if (Map.Current?.ChargerPoolManager?.GetChargerPool(element) is not { } pool)
            return Fail<Charger>($"{element}のチャージャープールがマップに存在しません");

        var mob = Mob!.Transform;
        var charger = pool.Rent();
        charger.Transform.SetParent(Transform);
        MobUtils.TryFindGround(mob.Position, out var ground);
        charger.Transform.SetPose(ground, mob.Rotation);
        _chargers.Add(charger);
        SoundManager.Instance.Play3D("SE_MOB_CHANGE_CHARGER", mob.Pose);
        return charger;
    }

    IEnumerator<Wait> RespawnAfter(float seconds)
    {
        if (seconds > 0)
        {
            _PrepareRespawnEffect?.SetActive(true);
            yield return Wait.Seconds(seconds);
        }
        RespawnMob(previousCharger: null, "SE_MOB_SPAWN_RESPAWN");
        if (seconds > 0 && _VisibleStateProvider is { Object.Active: true, IsVisible: false }) _PrepareRespawnOnOutOfSightEvent?.Invoke();
    }

    void RespawnMob(Transform? previousCharger, string soundId)
    {
        PlaceMob(previousCharger, raisesRespawnEvent: true);
        _PrepareRespawnEffect?.SetActive(false);
        ShowAtMob(_RespawnEffect);
        Timers.After(this, RespawnEffectSeconds, () => _RespawnEffect?.SetActive(false));
        SoundManager.Instance.Play3D(soundId, (previousCharger ?? Transform).Pose);
    }

    void ReportDeath()
    {
        if (!_owesDeathReport) return;
        _owesDeathReport = false;
        OnDeath?.Invoke();
    }

    void OnDeletedCharger(Charger charger)
    {
        _chargers.Remove(charger);
        TryClose();
    }

    void TryClose()
    {
        if (_isClosing && IsMobGone && _chargers.Count == 0) Object.SetActive(false);
    }

    void ShowAtMob(SceneObject? effect)
    {
        effect?.Transform.Pose = Mob!.Transform.Pose;
        effect?.SetActive(true);
    }

    void HideChargerAppearEffects()
    {
        foreach (var effect in _ChargerAppearEffects) effect.SetActive(false);
    }
}
