using static Content.BossGraph;
using static Game.BossGodGetCoolTime;

namespace Content;

/// <summary>
/// The God's state machines. The main one keeps asking, in this order, whether to tighten the capture, call a wave or throw swords.
/// Bullets and flash balls run beside it on machines of their own.
/// </summary>
static class GodGraph
{
    public static void Build(StateMachine m, BossGod god)
    {
        const float PollSeconds = 0.5f;
        var coolTime = m.Var<float>("SwordCoolTime");
        var swordsReadyAt = m.Var<float>("SwordsReadyAt");

        // Only while waiting: once a skip has started the battle, it is too late to appear.
        m.States.First(state => state.Name == "WaitEntry").On(BossGod.AppearEventName, "Appear");
        m.State("Appear", new Call(() => god.Animator.SetTrigger("Appear"))).Then("WaitEntry");

        m.State("Fight", new BossGodGetCoolTime { Type = CoolTimeType.SwordThrowing, StoreCoolTime = coolTime },
            new Call(() => swordsReadyAt.Value = Clock.Now + coolTime.Value)).Then("Wait");
        m.State("Wait", new WaitTime { Seconds = PollSeconds }).Then("Capture?");
        m.Ask("Capture?", new BossGodCanProceedCapture(), yes: "Capture", no: "Summon?");
        m.State("Capture", new BossGodActionProceedCapture()).Then("Wait");
        m.Ask("Summon?", new BossGodCanSummonMob(), yes: "Summon", no: "Swords?");
        m.State("Summon", new BossGodActionSummonMob()).Then("Wait");
        m.Ask("Swords?", new BossGodCanSwordThrowingAttack(), yes: "SwordsReady?", no: "Wait");
        m.State("SwordsReady?", new Check(() => Clock.Now >= swordsReadyAt.Value) { YesEvent = Yes, NoEvent = No })
            .On(Yes, "Swords").On(No, "Wait");
        m.State("Swords", new BossGodActionSwordThrowingAttack(), BossHints.Announce(god, GodHints.SwordsEvent)).Then("Fight");

        m.State("Damage", new BossGodActionDamage()).Then("Fight");
        m.On(BossGod.DamageEventName, "Damage");
    }

    public static StateMachine BuildSubAttack(BossGod god, CoolTimeType type, BossGodFsmStateAction attack) =>
        god.Object.Child($"{type}Attack").Add<StateMachine>(m =>
        {
            var coolTime = m.Var<float>("CoolTime");
            attack.BossObject = god.Object;
            m.Chain("Attack", then: "Attack", new BossGodGetCoolTime { BossObject = god.Object, Type = type, StoreCoolTime = coolTime },
                new WaitTime { Seconds = coolTime }, attack);
        });
}
