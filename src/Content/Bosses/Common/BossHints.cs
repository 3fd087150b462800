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

    /// <summary>
    /// How long after the event she may still begin: she waits until she can get a word in, and until what she says has become true.
    /// </summary>
    public float PatienceSeconds { get; init; } = 3;

    /// <summary>Praise for a dodge, which would sound odd any later.</summary>
    public static BossHint Dodged(string eventName) => new(eventName, "VO_BOSS_Dodged_01", ScreenText.Always) { PatienceSeconds = 0.5f };
}

/// <summary>Builds a boss's hint state machine.</summary>
public static class BossHints
{
    /// <summary>Sent every <see cref="StuckSeconds"/> in which the boss takes no damage. Answer it with what to do next.</summary>
    public const string StuckEventName = "STUCK";

    const float StuckSeconds = 25;

    /// <summary>Sent when a spirit of the right element, but not strong enough, hits a core.</summary>
    public static readonly string[] TooWeakEventNames =
        [NotEnoughFireSpiritLevelEventName, NotEnoughEarthSpiritLevelEventName, NotEnoughWindSpiritLevelEventName];

    static BossHint[] Shared(BossBase boss) =>
    [
        new(ActiveCoreEventName, "VO_BOSS_CoreOpen_01", () => boss.OpenCore != null) { Times = 3, IsUrgent = true },
        new(AttackToInactiveCoreEventName, "VO_BOSS_CoreClosed_01", () => boss.OpenCore == null) { Times = 3, IsUrgent = true },
        new(AttackToExceptActiveCoreEventName, "VO_BOSS_AimAtCore_01", () => boss.OpenCore != null) { IsUrgent = true },
        new(WrongCoreSpiritTypeEventName, "VO_BOSS_WrongElement_01", () => NeedsSpiritFor(boss.OpenCore, isStrong: false))
        {
            Times = 5,
            IsUrgent = true,
        },
        .. TooWeakEventNames
            .Select(tooWeak => new BossHint(tooWeak, "VO_BOSS_TooWeak_01", () => NeedsSpiritFor(boss.OpenCore, isStrong: true))
            {
                Times = 2,
                IsUrgent = true,
            }),
        new(CoreDamageEventName, "VO_BOSS_Damage_01", ScreenText.Always) { Times = 2, IsUrgent = true },
        new(ShootTargetBeamEventName, "VO_BOSS_LockOn_01", () => boss.TargetBeamController.IsActive) { During = "NormalBullet" },
        new(ShootBulletEventName, "VO_BOSS_Bullet_01", () => boss.IsInAction) { During = "NormalBullet" },
        new(ComboAttackEventName, "VO_BOSS_Combo_01", () => boss.IsInAction),
        .. BossSpotter.Hints(boss),
    ];

    /// <summary>Whether no hand holds a spirit of this element, or no strong one.</summary>
    public static bool NeedsSpirit(Spirit.SpiritType element, bool isStrong)
    {
        foreach (var hand in Player.Instance.Hands)
            if (hand.HoldSpirit is { } held && held.Type == element && (held.IsLevelUp || !isStrong)) return false;
        return true;
    }

    /// <summary>Sends an event to the boss's hints from a state machine.</summary>
    public static Call Announce(BossBase boss, string eventName) => new(() => boss.FlavorListener!.SendEventToFSM(eventName));

    static bool NeedsSpiritFor(BossCoreObject? core, bool isStrong) => core != null && NeedsSpirit(core.WeakSpiritType, isStrong);

    /// <summary>
    /// Gives the boss its hint listener. The boss's own hints go before those that all bosses share. The partner speaks them, unless the
    /// listener's object is given a <see cref="VocalizationController"/> of its own.
    /// </summary>
    public static void AddHints(this BossBuilder builder, BossFlavorListener listener, params BossHint[] hints)
    {
        var boss = builder.Object.Get<BossBase>()!;
        var o = builder.Object.Child("Hints");
        var byEvent = hints.Concat(Shared(boss)).ToLookup(hint => hint.Event);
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
        public BossHint[] Hints = [];
        public Var<string> ActionName;

        readonly Dictionary<BossHint, int> _timesSaid = [];

        /// <summary>What she may say on this event, as soon as it is true.</summary>
        readonly List<BossHint> _candidates = [];
        BossHint? _hint;
        ScreenText _text = ScreenText.Line;
        float _since;

        public override void Enter()
        {
            _hint = null;
            _since = Clock.Now;
            _candidates.Clear();
            foreach (var hint in Hints)
                if (_timesSaid.GetValueOrDefault(hint) < hint.Times && IsDuring(hint, ActionName.Value)) _candidates.Add(hint);
            Step();
        }

        public override void Step()
        {
            var isOver = boss.IsDead || (_hint == null ? !TryChoose() : !IsTimely(_hint));
            if (isOver || _hint != null && TrySay(_hint)) Finish();
        }

        /// <summary>Returns false once it is too late for all candidates.</summary>
        bool TryChoose()
        {
            var isAnyTimely = false;
            foreach (var hint in _candidates)
            {
                if (!IsTimely(hint)) continue;
                isAnyTimely = true;
                if (!hint.When()) continue;
                _hint = hint;
                _text = TextOf(hint);
                break;
            }
            return isAnyTimely;
        }

        ScreenText TextOf(BossHint hint)
        {
            return hint.IsUrgent ? PartnerLines.Answer(IsStillTrue) : PartnerLines.Advice(IsStillTrue);

            bool IsStillTrue() => hint.When() && (IsAboutThePast(hint) || IsDuring(hint, boss.CurrentActionName));
        }

        bool IsTimely(BossHint hint) => Clock.Now <= _since + hint.PatienceSeconds;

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
    }
}
