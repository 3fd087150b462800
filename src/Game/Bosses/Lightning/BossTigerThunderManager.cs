using System.Diagnostics.CodeAnalysis;
using Game.Effect;

namespace Game;

/// <summary>Plays the Tiger's patterns of thunder strikes.</summary>
public sealed class BossTigerThunderManager : Component
{
    /// <summary>A null point is a strike at the player, with a ring of strikes around him.</summary>
    public sealed class ThunderPointArray : List<Transform?>;

    /// <param name="IntervalTime">Seconds between two strikes.</param>
    public sealed record Pattern(string Name, float IntervalTime, ThunderPointArray ThunderPoints);

    public BossTiger _Tiger = null!;
    public BossTigerThunderSkyEffect _ThunderSkyEffect = null!;

    /// <summary>One strike for each point of the longest pattern, and one for each of the Tiger's offsets around the player.</summary>
    public BossTigerThunder[] _MainThunderPool = [], _SubThunderPool = [];
    public BossTigerSwordFence? _SwordFence;

    readonly List<LightningEffectAnchor> _collectable = [];
    Pattern? _pattern;
    BossTigerThunder? _lastThunder;
    float _targetNoticeTime, _nonTargetNoticeTime, _blankTime, _nextThunderTime;
    int _strikeDamage, _thunderIndex;

    public bool IsPlaying { get; private set; }

    /// <summary>Strikes at a point of the pattern use the target notice time, those at the player the other.</summary>
    public void Play(Pattern pattern, float targetThunderNoticeTime, float nonTargetThunderNoticeTime, float blankTime, int strikeDamage)
    {
        if (IsPlaying) Stop();
        _targetNoticeTime = targetThunderNoticeTime;
        _nonTargetNoticeTime = nonTargetThunderNoticeTime;
        _blankTime = blankTime;
        _strikeDamage = strikeDamage;
        _pattern = pattern.ThunderPoints.Count > 0 ? pattern : null;
        _thunderIndex = 0;
        IsPlaying = true;
        _Tiger.OnInvokeComboAttack((int)BossTiger.AttackKind.Thunder);
        _Tiger.OnStartAttack(BossTiger.AttackKind.Thunder);
        if (_pattern != null) StartNextStrike(_pattern);
    }

    public void Stop()
    {
        foreach (var thunder in _MainThunderPool) thunder.EndThunder();
        foreach (var thunder in _SubThunderPool) thunder.EndThunder();
        _ThunderSkyEffect.Stop();
        _pattern = null;
        IsPlaying = false;
    }

    public void ShowThunderCloud() => _ThunderSkyEffect.Play();

    /// <summary>The lightning of strikes that have just gone into a rod.</summary>
    public bool TryGetCollectableLightnings([NotNullWhen(true)] out LightningEffectAnchor[]? anchors)
    {
        _collectable.Clear();
        if (IsPlaying)
        {
            Gather(_MainThunderPool);
            Gather(_SubThunderPool);
        }
        anchors = _collectable.Count > 0 ? [.. _collectable] : null;
        return anchors != null;
    }

    /// <summary>Whether a strike that is still to come will land within the rod's reach.</summary>
    public bool IsStrikeComing(LightningReflector rod) =>
        IsPlaying && (IsAnyComing(_MainThunderPool, rod) || IsAnyComing(_SubThunderPool, rod));

    protected override void Step()
    {
        if (!IsPlaying) return;
        if (_pattern == null)
        {
            if (_lastThunder is not { IsRunning: true }) Stop();
            return;
        }
        _nextThunderTime -= Clock.Delta;
        if (_nextThunderTime <= 0) StartNextStrike(_pattern);
    }

    void StartNextStrike(Pattern pattern)
    {
        var point = pattern.ThunderPoints[_thunderIndex];
        var noticeTime = point != null ? _targetNoticeTime : _nonTargetNoticeTime;
        _lastThunder = _MainThunderPool[_thunderIndex++];
        _lastThunder.StartThunder(_Tiger, point, Vector3.Zero, noticeTime, _blankTime, _strikeDamage, _SwordFence);
        if (point == null)
            foreach (var (thunder, offset) in _SubThunderPool.Zip(_Tiger.AroundPlayerThunderOffsets))
                thunder.StartThunder(_Tiger, point: null, offset, noticeTime, _blankTime, _strikeDamage, swordFence: null);

        _nextThunderTime = pattern.IntervalTime;
        if (_thunderIndex == pattern.ThunderPoints.Count) _pattern = null;
    }

    static bool IsAnyComing(BossTigerThunder[] pool, LightningReflector rod)
    {
        foreach (var thunder in pool)
            if (thunder.IsComing && rod.CanCollectPoint(thunder.Transform.Position)) return true;
        return false;
    }

    void Gather(BossTigerThunder[] pool)
    {
        foreach (var thunder in pool)
            if (thunder.IsRunning && thunder.GetCollectableLightning() is { } anchor) _collectable.Add(anchor);
    }
}

/// <summary>The storm that darkens the sky while a thunder pattern plays.</summary>
public sealed class BossTigerThunderSkyEffect : Component
{
    public enum State { Playing, Stopping, Stopped }

    /// <summary>Each plays when its object is activated.</summary>
    public Director _StartTimeline = null!, _EndTimeline = null!;

    public State CurrentState { get; private set; } = State.Stopped;
    public bool IsStopped => CurrentState == State.Stopped;

    public void Play() => Change(State.Playing);

    public void Stop()
    {
        if (CurrentState == State.Playing) Change(State.Stopping);
    }

    protected override void Wake()
    {
        _EndTimeline.Stopped += () =>
        {
            if (CurrentState == State.Stopping) Change(State.Stopped);
        };
        Change(State.Stopped);
    }

    void Change(State state)
    {
        CurrentState = state;
        _StartTimeline.Object.SetActive(state == State.Playing);
        _EndTimeline.Object.SetActive(state == State.Stopping);
    }
}

/// <summary>The lightning that plays over the Tiger while it charges. The thunder attack activates its object.</summary>
public sealed class BossTigerThunderChargeEffect : Component
{
    /// <summary>Hold the effect's parts to the Tiger's bones.</summary>
    public ParentConstraint[] _ParentConstraintList = [];
}
