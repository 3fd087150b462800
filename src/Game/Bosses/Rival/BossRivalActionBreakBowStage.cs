using static Game.BossRival.BowStageType;

namespace Game;

/// <summary>
/// The Rival's rage: he raises all twelve swords, seals the three bow stages with them, and strikes all three with thunder at once.
/// </summary>
public sealed class BossRivalActionBreakBowStage : BossRivalFsmStateAction
{
    delegate void SwordOrder(BossTigerSword sword, BossRivalBowStage stage, int locator);

    const int SwordsPerStage = 4;
    const float TopHeight = 19;

    // The swords appear in a V, from its tip outwards: one metre up, one aside and one step later for each pair.
    const float TipHeight = 13, AppearStepSeconds = 0.1f;

    static readonly BossRival.BowStageType[] StageOrder = [LeftBowStage, RightBowStage, CenterBowStage];

    public Var<float> AppearTime = 0.1f, MoveHeight = 20, TurnLocatorTime = 0.4f, MoveOverLocatorTime = 0.6f, TurnDownTime = 0.4f;
    public Var<float> FallTime = 0.6f;

    /// <summary>The pause between two swords of one stage, and between two stages.</summary>
    public Var<float> MoveShortIntervalTime = 0.05f, MoveLongIntervalTime = 0.4f, FallShortIntervalTime = 0.1f, FallLongIntervalTime = 0.4f;

    readonly SwordSquad _squad = new();

    protected override void Begin() => Play(Attack());

    protected override void Abort()
    {
        ResetTriggers("ThrowSword", "ThunderAttack");
        Boss.HideAllStageSwords();
        _squad.Disband(fadesOut: true);
    }

    protected override void End() => Boss.IsRaged = false;

    IEnumerator<Wait> Attack()
    {
        Animator.SetTrigger("ThrowSword");
        _squad.Enlist(Boss.SwordList.GetAllSwords());
        _squad.Appear(Body, [.. Enumerable.Range(0, _squad.Count).Select(SlotOf)], TopHeight, AppearTime.Value);
        Threaten();
        for (var time = 0f; !_squad.HasAppeared(time); time += Clock.Delta) yield return Wait.Frame;
        yield return Wait.Steps(OrderAll(MoveOver, MoveShortIntervalTime.Value, MoveLongIntervalTime.Value));
        yield return Wait.Steps(OrderAll(Fall, FallShortIntervalTime.Value, FallLongIntervalTime.Value));

        Animator.SetTrigger("ThunderAttack");
        for (var i = 0; i < Boss.BowStageList.Count; i++) Boss.BowStageList[i].StartThunder(Boss.Thunders[i], Boss.ThunderDamage);
        yield return WaitForState("ThunderAttack");
        Boss.RivalFlavorListener?.OnBreakBowStage();
    }

    SwordSlot SlotOf(int sword)
    {
        var x = (_squad.Count - 1) / 2f - sword;
        var pair = (int)MathF.Abs(x);
        return new SwordSlot(new Vector3(x, TipHeight + pair, 0), pair * AppearStepSeconds);
    }

    void Threaten()
    {
        var delay = Boss.BreakBowStageAttackVoiceDelayTime;
        var broken = Boss.BowStageList.Count(stage => stage.IsBroken);
        if (broken < 2) SayAfter(delay, broken == 0 ? Boss.FirstBreakBowStageAttackVoiceId : Boss.SecondBreakBowStageAttackVoiceId);
        else Timers.After(Boss, delay, () => Log.Warning($"壊れた弓矢台の数が不正です(BrokenBowStageNum={broken})"));
    }

    /// <summary>Gives the order to one sword after another, stage by stage, and waits until all have carried it out.</summary>
    IEnumerator<Wait> OrderAll(SwordOrder order, float shortPause, float longPause)
    {
        _squad.BeginManoeuvre();
        foreach (var stage in StageOrder)
            for (var i = 0; i < SwordsPerStage; i++)
            {
                if (i > 0 || stage != StageOrder[0]) yield return WholeMilliseconds(i > 0 ? shortPause : longPause);
                var sword = _squad.Swords[(int)stage * SwordsPerStage + i];
                if (!sword.IsDismissed) order(sword, Boss.BowStageList[(int)stage], i);
            }
        yield return Wait.Until(() => _squad.HaveAllFinished);

        static Wait WholeMilliseconds(float seconds) => Wait.Seconds((int)(seconds * 1000) / 1000f);
    }

    void MoveOver(BossTigerSword sword, BossRivalBowStage stage, int locator) =>
        sword.RequestMoveOverTarget(stage.GetSwordLocatorTransform(locator), MoveHeight.Value, TurnLocatorTime.Value,
            MoveOverLocatorTime.Value, TurnDownTime.Value, _squad.ReportOf(sword));

    void Fall(BossTigerSword sword, BossRivalBowStage stage, int locator)
    {
        Action plant = () => stage.SetSwordToSwordLocator(locator, sword, breakable: false);
        sword.RequestFall(stage.GetSwordLocatorTransform(locator), FallTime.Value, plant + _squad.ReportOf(sword));
    }
}
