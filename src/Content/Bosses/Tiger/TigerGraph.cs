namespace Content;

/// <summary>
/// The Tiger's fight. Each lost hit point brings a new round of attacks, which leads up to lightning that can be returned. A stun ends the
/// round wherever it is. Fence and cage use the same swords, so a round releases its fence before it cages the partner.
/// </summary>
static class TigerGraph
{
    enum Attack { Swords, Bullet, Tackle, TackleSeries, Fence, UnlitFence, NextFence, ReleaseFence, Thunder, Cage }

    const int SeriesLength = 3;
    const float PollSeconds = 0.25f;

    static readonly (string Name, Attack[] Attacks)[] Rounds =
    [
        ("Storm", [Attack.Swords, Attack.Tackle, Attack.Thunder, Attack.Bullet, Attack.Thunder]),
        ("Fence",
        [
            Attack.Bullet, Attack.Swords, Attack.Fence, Attack.Bullet, Attack.NextFence, Attack.Tackle, Attack.NextFence, Attack.Bullet,
            Attack.ReleaseFence, Attack.Thunder,
        ]),
        ("Cage", [Attack.Swords, Attack.TackleSeries, Attack.Cage]),
        ("All", [Attack.UnlitFence, Attack.Swords, Attack.TackleSeries, Attack.Thunder, Attack.ReleaseFence, Attack.Bullet, Attack.Cage]),
    ];

    public static void Build(StateMachine m, BossTiger tiger)
    {
        m.State("Fight", new BossRest { Boss = tiger }).On(BossTiger.GuardEventName, "Guard").Then("Round?");
        m.State("Guard", new BossTigerActionGuard()).Then("Round?");
        m.BranchByHitPoints("Round?", tiger, [.. Rounds.Select(round => $"{round.Name} 1")]);
        foreach (var (name, attacks) in Rounds)
            for (var i = 0; i < attacks.Length; i++)
                AddStep(m, tiger, $"{name} {i + 1}", attacks[i], then: i + 1 < attacks.Length ? $"{name} {i + 2}" : "Fight");

        m.State("Stun", new BossTigerActionStun()).On(BossTiger.StunEventName, null).Then("Fight");
        m.State("DebugDamage", new BossTigerActionDebugDamage()).Then("Fight");
        m.On(BossTiger.StunEventName, "Stun").On("DEBUG_DAMAGE", "DebugDamage");
    }

    /// <summary>Adds a rest under the step's name, in which the Tiger guards against spirits, and the attack after it.</summary>
    static void AddStep(StateMachine m, BossTiger tiger, string step, Attack attack, string then)
    {
        var name = $"{step} {attack}";
        var coolTime = m.Var<float>("CoolTime");
        m.State(step, new BossTigerGetCoolTime { StoreCoolTime = coolTime }, new WaitTime { Seconds = coolTime })
            .On(BossTiger.GuardEventName, $"{step} Guard").Then(name);
        m.State($"{step} Guard", new BossTigerActionGuard()).Then(name);
        switch (attack)
        {
            case Attack.TackleSeries: AddTackleSeries(m, name, then); break;
            case Attack.Thunder: AddThunder(m, name, then); break;
            case Attack.Cage: AddCage(m, tiger, name, then); break;
            case Attack.NextFence or Attack.ReleaseFence:
                m.State(name, new BossTigerIsReadySwordFence { NotReadyEvent = "NO_FENCE" }, ActionOf(attack)).On("NO_FENCE", then)
                    .Then(then);
                break;
            default: m.State(name, ActionOf(attack)).Then(then); break;
        }
    }

    static FsmAction ActionOf(Attack attack) => attack switch
    {
        Attack.Swords => new BossTigerActionSwordThrowingAttack { Pattern = BossTigerActionSwordThrowingAttack.ThrowingPattern.Auto },
        Attack.Bullet => new BossTigerActionBulletAttack(),
        Attack.Tackle => new BossTigerActionTackleAttack(),
        Attack.Fence or Attack.UnlitFence => new BossTigerActionSwordFenceAttack { Activate = attack == Attack.Fence },
        Attack.NextFence => new BossTigerChangeSwordFencePattern(),
        _ => new BossTigerReleaseSwordFence(),
    };

    static void AddTackleSeries(StateMachine m, string name, string then)
    {
        var targets = m.Var("TackleTargets", new bool[SeriesLength]);
        m.Chain(name, then,
        [
            new BossTigerGetTackleTargets { StorePlayerTargets = targets },
            .. Enumerable.Range(0, SeriesLength)
                .Select(i => new BossTigerActionTackleAttack { MultiTackleAttack = true, PlayerTargets = targets, TackleCount = i }),
        ]);
    }

    static void AddThunder(StateMachine m, string name, string then)
    {
        m.State(name, new BossTigerActionThunderAttack()).Then($"{name} Wait");
        m.State($"{name} Wait", new BossTigerIsActiveThunder { InactiveEvent = "OVER" }, new WaitTime { Seconds = PollSeconds })
            .On("OVER", then).Then($"{name} Wait");
    }

    static void AddCage(StateMachine m, BossTiger tiger, string name, string then)
    {
        m.State(name, new BossTigerActionRestraintAttack()).Then($"{name} Hold");
        m.State($"{name} Hold",
                new BossTigerIsActiveSwordCage { InactiveEvent = "OVER" },
                new BossTigerCanFinishSwordCage { ReadyEvent = "TIGHT" },
                new WaitTime { Seconds = PollSeconds })
            .On("OVER", then).On("TIGHT", $"{name} Finish").Then($"{name} Hold");
        m.State($"{name} Finish", new BossTigerActionFinishRestraint(),
                new Check(() => !tiger.SwordCage.IsActive) { YesEvent = "DRAINED", EveryFrame = true })
            .On("DRAINED", $"{name} Drained").Then(then);
        m.State($"{name} Drained", new Call(() => tiger.Animator.SetTrigger("SwordRestraintEnd")),
            BossHints.Announce(tiger, TigerHints.CageDrainedEventName)).Then(then);
    }
}
