using static Game.BossFlavorListener;

namespace Content;

/// <summary>What the partner says on an event of the hint listener. Of the hints for one event, the first that applies is used.</summary>
/// <param name="When">Whether what she says is true. It has to hold for as long as the text is up.</param>
public sealed record BossHint(string Event, [property: Names(Named.Voice)] string Voice, Func<bool> When)
{
    /// <summary>How often it is said in one fight.</summary>
    public int Times { get; init; } = 1;

    /// <summary>
    /// An order or a warning for this very moment: it interrupts her, and comes before reminders. Other hints wait a moment for her to
    /// finish, or else come on a later occasion.
    /// </summary>
    public bool IsUrgent { get; init; }

    /// <summary>Applies only while the boss runs the action of this name.</summary>
    public string? During { get; init; }
}

/// <summary>Builds a boss's hint state machine.</summary>
public static class BossHints
{
    /// <summary>Sent every <see cref="StuckSeconds"/> in which the boss takes no damage. Answer it with what to do next.</summary>
    public const string StuckEventName = "STUCK";

    const float StuckSeconds = 25;

    static readonly BossHint[] Shared =
    [
        new(ActiveCoreEventName, "VO_BOSS_CoreOpen_01", ScreenText.Undecided) { Times = 3, IsUrgent = true },
        new(AttackToInactiveCoreEventName, "VO_BOSS_CoreClosed_01", ScreenText.Undecided) { Times = 3, IsUrgent = true },
        new(AttackToExceptActiveCoreEventName, "VO_BOSS_AimAtCore_01", ScreenText.Undecided) { IsUrgent = true },
        new(WrongCoreSpiritTypeEventName, "VO_BOSS_WrongElement_01", ScreenText.Undecided) { Times = 5, IsUrgent = true },
        new(NotEnoughFireSpiritLevelEventName, "VO_BOSS_TooWeak_01", ScreenText.Undecided) { Times = 2, IsUrgent = true },
        new(NotEnoughEarthSpiritLevelEventName, "VO_BOSS_TooWeak_01", ScreenText.Undecided) { Times = 2, IsUrgent = true },
        new(NotEnoughWindSpiritLevelEventName, "VO_BOSS_TooWeak_01", ScreenText.Undecided) { Times = 2, IsUrgent = true },
        new(CoreDamageEventName, "VO_BOSS_Damage_01", ScreenText.Undecided) { Times = 2, IsUrgent = true },
        new(ShootTargetBeamEventName, "VO_BOSS_LockOn_01", ScreenText.Undecided) { During = "NormalBullet" },
        new(ShootBulletEventName, "VO_BOSS_Bullet_01", ScreenText.Undecided) { During = "NormalBullet" },
        new(ComboAttackEventName, "VO_BOSS_Combo_01", ScreenText.Undecided),
        new(FireAttackEventName, "VO_BOSS_Blast_01", ScreenText.Undecided) { IsUrgent = true },
        .. BossSpotter.Hints,
    ];

    /// <summary>
    /// Gives the boss its hint listener. The boss's own hints go before those that all bosses share. The partner speaks them, unless the
    /// listener's object is given a <see cref="VocalizationController"/> of its own.
    /// </summary>
    public static void AddHints(this BossBuilder builder, BossFlavorListener listener, params BossHint[] hints)
    {
        var boss = builder.Object.Get<BossBase>()!;
        var o = builder.Object.Child("Hints");
        var byEvent = hints.Concat(Shared).ToLookup(hint => hint.Event);
        // A spirit is dear, so the first one that is wasted gets an answer.
        listener._AttackExceptCoreCount = listener._AttackInactiveCoreCount = 1;
        boss._FlavorListener = o.Add(listener);
        o.Add(new BossSpotter(boss));
        listener._FSM = o.Add<StateMachine>(m =>
        {
            var actionName = m.Var("ActionName", "");
            m.State("Quiet");
            foreach (var name in byEvent.Select(group => group.Key).Union([StartBattleEventName, StuckEventName]))
            {
                List<FsmAction> actions =
                [
                    new BossGetActionName { Boss = boss, StoreActionName = actionName },
                    new SayBossHint(boss) { Hints = [.. byEvent[name]], ActionName = actionName },
                ];
                if (name is StartBattleEventName or CoreDamageEventName or StuckEventName) actions.Add(new RestartStuckTimer(boss));
                if (name is CoreDamageEventName)
                    actions.Add(new ResetBossFlavorListener { ResetTargets = ResetTarget.WrongCoreSpiritType });
                m.State(name, [.. actions]);
                m.On(name, name);
            }
        });
    }

    /// <summary>The timer outlasts the state, so it is kept in a variable of the state machine.</summary>
    sealed class RestartStuckTimer(BossBase boss) : InstantAction
    {
        protected override void Run()
        {
            var timer = Machine.Var<DelayedEvent?>("StuckTimer");
            timer.Value?.Cancel();
            if (!boss.IsDead) timer.Value = SendLater(StuckEventName, StuckSeconds);
        }
    }

    sealed class SayBossHint(BossBase boss) : FsmAction
    {
        const float TimelySeconds = 3;

        public BossHint[] Hints = [];
        public Var<string> ActionName;

        readonly Dictionary<BossHint, int> _timesSaid = [];
        readonly BossCoreObject[] _cores = [.. boss.Object.GetAll<BossCoreObject>(inactive: true)];
        BossHint? _hint;
        ScreenText _text = ScreenText.Line;
        float _deadline;

        public override void Enter()
        {
            _hint = Array.Find(Hints, hint =>
                _timesSaid.GetValueOrDefault(hint) < hint.Times && IsDuring(hint, ActionName.Value) && IsTrue(hint));
            _deadline = Clock.Now + TimelySeconds;
            if (_hint is { } due)
                _text = due.IsUrgent ? PartnerLines.Answer(IsStillTrue) : PartnerLines.Advice(IsStillTrue);
            Step();

            bool IsStillTrue() => IsTrue(due) && (IsAboutThePast(due) || IsDuring(due, boss.CurrentActionName));
        }

        public override void Step()
        {
            if (_hint == null || Clock.Now > _deadline || boss.IsDead || TrySay(_hint)) Finish();
        }

        bool TrySay(BossHint hint)
        {
            var voice = Owner.Get<VocalizationController>() ?? Partner.Instance.VocalizationController;
            if (!ScreenTexts.Instance.CanShow(_text) || voice.IsVoicePlaying && !hint.IsUrgent) return false;
            if (!voice.PlayVoice(hint.Voice, _text)) return false;
            _timesSaid[hint] = _timesSaid.GetValueOrDefault(hint) + 1;
            return true;
        }

        static bool IsDuring(BossHint hint, string? actionName) => hint.During == null || hint.During == actionName;

        /// <summary>Advice after a hit stays useful when the attack is over.</summary>
        static bool IsAboutThePast(BossHint hint) => hint.Event.StartsWith("HIT_", StringComparison.Ordinal);

        /// <summary>What an event says about the cores has to hold too.</summary>
        bool IsTrue(BossHint hint) => hint.When() && hint.Event switch
        {
            ActiveCoreEventName or WrongCoreSpiritTypeEventName or AttackToExceptActiveCoreEventName
                or NotEnoughFireSpiritLevelEventName or NotEnoughEarthSpiritLevelEventName or NotEnoughWindSpiritLevelEventName =>
                IsAnyCoreOpen(),
            AttackToInactiveCoreEventName => !IsAnyCoreOpen(),
            _ => true,
        };

        bool IsAnyCoreOpen() => Array.Exists(_cores, static core => core.IsActiveCore);
    }
}
