/*
 * Runs two states over one squad of swords. Play takes the swords, the radius and the fetters'
 * transform, which the states then read. Appear raises the swords into their slots. Once they have
 * appeared, Surround steps them into the cage until all have finished, and the formation stops
 * without an abort.
 */
namespace Game;

/// <summary>Eight swords rise over the boss and dive into a ring around the fetters, where they go on circling.</summary>
public sealed class BossTigerFormationSwordCage : BossTigerSwordFormation<BossTigerFormationSwordCage.State>
{
    public enum State { Appear, Surround }

    public sealed class FormationParam : Param
    {
        public required List<BossTigerSword> Swords { get; set; }
        public float CageRadius { get; set; }
    }

    public const int SwordNum = 8;

    const float TopHeight = 22;

    /// <summary>
    /// Each slot is a point in the boss's local space and a delay in seconds. The lowest sword
    /// starts at once, and the one at height 19 starts last, 0.4 s later.
    /// </summary>
    static readonly SwordSlot[] Slots =
    [
        new(new(0, 13, 0), 0), new(new(-1.5f, 15, 0), 0.1f), new(new(1.5f, 15, 0), 0.1f), new(new(-3, 17, 0), 0.2f),
        new(new(3, 17, 0), 0.2f), new(new(-1.5f, 21, 0), 0.3f), new(new(1.5f, 21, 0), 0.3f), new(new(0, 19, 0), 0.4f),
    ];

    public float _AppearTime = 0.4f, _EntrySurroundTime = 0.75f, _TimePerLap = 1.5f;

    Transform _fetters = null!;
    float _cageRadius;

    public override void Play(Transform bossTransform, Param param)
    {
        base.Play(bossTransform, param);
        var cage = (FormationParam)param;
        Squad.Enlist(cage.Swords);
        _cageRadius = cage.CageRadius;
        _fetters = Partner.Instance.Fetters.Grabbable.Transform;
    }

    protected override void StepState(State state, float time)
    {
        if (state == State.Appear)
        {
            if (time <= 0) Squad.Appear(BossTransform!, Slots, TopHeight, _AppearTime);
            if (Squad.HasAppeared(time)) StateMachine.ChangeState(State.Surround);
            return;
        }
        if (time <= 0) Squad.BeginManoeuvre();
        Squad.StepIntoCage(BossTransform!, _fetters, _cageRadius, _EntrySurroundTime, _TimePerLap);
        if (Squad.HaveAllFinished) Stop(abort: false);
    }
}
