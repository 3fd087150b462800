/*
 * Moves one squad through four states. Surround sends the swords off in turn, and each one's
 * arrival calls JoinCircle, which sets it circling behind the sword before it. Aim waits for a
 * good moment. Attack then gives one sword at a time its strike, and the shared pause flag both
 * holds the circle still and blocks the next strike until EndStrike clears it.
 */
namespace Game;

/// <summary>Swords rise over the boss, circle the player, and strike one after another while the others hold still.</summary>
public sealed class BossTigerFormationThrowingSwords : BossTigerSwordFormation<BossTigerFormationThrowingSwords.State>
{
    public enum State { Appear, Surround, Aim, Attack }

    public sealed class FormationParam : Param
    {
        public required BossTigerSwordList SwordList { get; set; }
    }

    const int AudibleSwords = 3;

    /// <summary>Where the swords appear, in the boss's local space. There is one sword for each point.</summary>
    public Vector3[] _FormationPositionList = [];
    public float _AppearTime = 0.4f, _AppearIntervalTime = 0.1f, _MaxHeight = 15;

    /// <summary>Also spaces the entries into the circle, and the strikes.</summary>
    public float _TimePerLap = 1.5f;
    public float _AimTime = 0.5f, _EntrySurroundTime = 0.75f;

    /// <summary>The entry point relative to the player, with z towards the boss.</summary>
    public Vector3 _SurroundLocalOffset = new(0, 4, 6);
    public float _SurroundRandomHeightOffset = 0.3f, _AimHeight = 1.3f;

    /// <summary>After this many degrees of circling the strikes start, as soon as the first sword is within the view cone.</summary>
    public float _SurroundRoundAngle = 720, _AttackableAngle = 45;
    public float _PreChargeTime = 0.3f, _ChargeTime = 0.2f, _ChargeAmount = 1.15f, _AttackTime = 0.5f;

    Transform _player = null!;
    BossTigerSword? _striking;
    int _arrivedCount;

    public bool IsSurroundPause { get; private set; }

    /// <summary>
    /// Six swords at 1.5 s a lap give 0.25 s, in which a circling sword turns 60 degrees, the same
    /// gap that JoinCircle asks for.
    /// </summary>
    float Interval => _TimePerLap / Squad.Count;

    public override void Play(Transform bossTransform, Param param)
    {
        base.Play(bossTransform, param);
        Squad.Enlist(((FormationParam)param).SwordList.GetSwords(_FormationPositionList.Length));
        // Must follow Enlist, because it writes to the enlisted swords, which may still hold the
        // flag from an earlier run.
        SetPauseToSwords(false);
        _player = Player.Instance.Transform;
        _striking = null;
    }

    public void SetPauseToSwords(bool pause)
    {
        IsSurroundPause = pause;
        foreach (var sword in Squad.Swords) sword.IsSurroundPause = pause;
    }

    protected override void StepState(State state, float time)
    {
        if (time <= 0) Squad.BeginManoeuvre();
        switch (state)
        {
            case State.Appear: StepAppear(time); break;
            case State.Surround: StepSurround(time); break;
            // The wait lasts one lap at most, so the strikes come even if the first sword never
            // enters the cone.
            case State.Aim when time >= _TimePerLap || IsFirstSwordInView(): StateMachine.ChangeState(State.Attack); break;
            case State.Attack: StepAttack(); break;
        }
    }

    void StepAppear(float time)
    {
        if (time <= 0) Squad.Appear(BossTransform!, Slots(), _MaxHeight, _AppearTime);
        if (Squad.HasAppeared(time)) StateMachine.ChangeState(State.Surround);
    }

    SwordSlot[] Slots() => [.. _FormationPositionList.Select((point, i) => new SwordSlot(point, _AppearIntervalTime * i))];

    void StepSurround(float time)
    {
        if (time <= 0) _arrivedCount = 0;
        if (Squad.TryTakeTurn(out var turn)) SendIntoCircle(Squad.Swords[turn]);
        // A sword reports after _SurroundRoundAngle degrees: 720 is two laps, or 3 s at 1.5 s a
        // lap. One report is enough, but every turn must have been taken.
        if (Squad.SentCount == Squad.Count && (Squad.FinishedCount > 0 || Squad.HaveAllFinished)) StateMachine.ChangeState(State.Aim);
    }

    void SendIntoCircle(BossTigerSword sword)
    {
        Squad.IntervalTime = Interval;
        if (sword.IsDismissed) return;
        var offset = _SurroundLocalOffset + Vector3.UnitY * Rng.Range(-_SurroundRandomHeightOffset, _SurroundRandomHeightOffset);
        sword.RequestEntrySurround(BossTransform!, _player, offset, _AimTime, _EntrySurroundTime, isAttackable: true, JoinCircle);
    }

    void JoinCircle(BossTigerSword sword)
    {
        _arrivedCount++;
        sword.SetEmissionMode(BossTigerSword.EmissionMode.Edge);
        sword.RequestSurrounding(_player, Squad.PrevSword, 360f / _FormationPositionList.Length, aiming: true, _AimHeight, _TimePerLap,
            _SurroundRoundAngle, playSE: _arrivedCount <= AudibleSwords, Squad.ReportOf(sword));
        Squad.PrevSword = sword;
    }

    /// <summary>
    /// Height is ignored. Half the cone lies on each side, so 45 allows 22.5 degrees.
    /// </summary>
    bool IsFirstSwordInView() =>
        Maths.Angle(_player.Forward.Flat(), (Squad.Swords[0].Transform.Position - _player.Position).Flat()) <= _AttackableAngle / 2;

    void StepAttack()
    {
        // A dismissed sword never calls back, so its strike is ended here, or the pause would last
        // for good.
        if (_striking is { IsDismissed: true }) EndStrike();
        // Tested before the count, so that the formation does not stop while the last sword is
        // still striking.
        if (IsSurroundPause) return;
        if (Squad.SentCount == Squad.Count) Stop(abort: false);
        else if (Squad.TryTakeTurn(out var turn) && !Squad.Swords[turn].IsDismissed)
        {
            // This pauses the striker too, but its attack motion does not read the flag.
            SetPauseToSwords(true);
            _striking = Squad.Swords[turn];
            _striking.RequestAttack(_player, _PreChargeTime, _ChargeTime, _ChargeAmount, _AttackTime, EndStrike);
        }
    }

    void EndStrike()
    {
        // The sword hides half a second after its strike, and clearing the field keeps StepAttack
        // from ending that strike again.
        _striking = null;
        SetPauseToSwords(false);
        Squad.IntervalTime = Interval;
    }
}
