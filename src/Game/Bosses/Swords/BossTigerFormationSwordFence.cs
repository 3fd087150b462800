/*
 * Takes the swords through three states that share one squad and its turns. Appear raises them all
 * with a single call. MoveOverLocator and Fall send them one by one through NextDue, which picks
 * the sword, its locator and the wait that follows. Each sent sword gets a callback to report the
 * end of its motion, and the next state waits until the whole squad has finished.
 */
namespace Game;

/// <summary>Nine swords rise over the boss in a V, fly to their locators in groups of three, and drop into the ground there.</summary>
public sealed class BossTigerFormationSwordFence : BossTigerSwordFormation<BossTigerFormationSwordFence.State>
{
    public enum State { Appear, MoveOverLocator, Fall }

    public sealed class FormationParam : Param
    {
        public required BossTigerSwordList SwordList { get; set; }

        /// <summary>Sword i is planted at locator i.</summary>
        public required Transform[] SwordFenceLocators { get; set; }
    }

    const float TopHeight = 22;
    const int GroupSize = 3;

    /// <summary>
    /// Turn n goes to the sword at entry n, so each three share a part of the V: 0, 4, 1 are the
    /// arm at x 6, 4.5, 3, then 2, 6, 3 the opposite arm, and 7, 5, 8 the low point. Each index
    /// must appear once.
    /// </summary>
    static readonly int[] MoveSwordIndexOrder = [0, 4, 1, 2, 6, 3, 7, 5, 8];
    static readonly SwordSlot[] Slots =
    [
        new(new(6, 21, 0), 0.4f), new(new(3, 17, 0), 0.2f), new(new(-3, 17, 0), 0.2f),
        new(new(-6, 21, 0), 0.4f), new(new(4.5f, 19, 0), 0.3f), new(new(0, 13, 0), 0),
        new(new(-4.5f, 19, 0), 0.3f), new(new(1.5f, 15, 0), 0.1f), new(new(-1.5f, 15, 0), 0.1f),
    ];

    public float _AppearTime = 1, _MoveHeight = 20;
    public float _TurnLocatorTime = 0.4f, _MoveOverLocatorTime = 0.6f, _TurnDownTime = 0.4f, _FallTime = 0.6f;

    /// <summary>Seconds between two swords of a group, and between two groups.</summary>
    public float _MoveShortIntervalTime = 0.05f, _MoveLongIntervalTime = 0.4f, _FallShortIntervalTime = 0.1f, _FallLongIntervalTime = 0.4f;

    Transform[] _locators = [];

    protected override string AbortSoundId => "SE_BOSS_05_ELECTRIC_FENCE_DELETE";

    public override void Play(Transform bossTransform, Param param)
    {
        base.Play(bossTransform, param);
        var fence = (FormationParam)param;
        // GetSwords throws if the list holds fewer than nine swords.
        Squad.Enlist(fence.SwordList.GetSwords(Slots.Length));
        _locators = fence.SwordFenceLocators;
    }

    protected override void StepState(State state, float time)
    {
        // Each state begins its own manoeuvre, before a turn is taken in it.
        if (time <= 0) Squad.BeginManoeuvre();
        switch (state)
        {
            case State.Appear:
                if (time <= 0) Squad.Appear(BossTransform!, Slots, TopHeight, _AppearTime);
                if (Squad.HasAppeared(time)) StateMachine.ChangeState(State.MoveOverLocator);
                break;
            case State.MoveOverLocator:
                if (NextDue(_MoveShortIntervalTime, _MoveLongIntervalTime) is var (moving, above))
                    moving.RequestMoveOverTarget(
                        above, _MoveHeight, _TurnLocatorTime, _MoveOverLocatorTime, _TurnDownTime, Squad.ReportOf(moving));
                if (Squad.HaveAllFinished) StateMachine.ChangeState(State.Fall);
                break;
            case State.Fall:
                if (NextDue(_FallShortIntervalTime, _FallLongIntervalTime) is var (falling, into))
                    falling.RequestFall(into, _FallTime, Squad.ReportOf(falling));
                if (Squad.HaveAllFinished) Stop(abort: false);
                break;
        }
    }

    (BossTigerSword Sword, Transform Locator)? NextDue(float shortInterval, float longInterval)
    {
        if (!Squad.TryTakeTurn(out var turn)) return null;
        // Set before the dismissal check, so a lost sword still uses up its turn and the rhythm
        // holds. Counts 3, 6 and 9 choose the long interval.
        Squad.IntervalTime = Squad.SentCount % GroupSize == 0 ? longInterval : shortInterval;
        var index = MoveSwordIndexOrder[turn];
        return Squad.Swords[index].IsDismissed ? null : (Squad.Swords[index], _locators[index]);
    }
}
