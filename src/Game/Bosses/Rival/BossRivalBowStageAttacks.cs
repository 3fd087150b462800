using static Game.BossRival;

namespace Game;

/// <summary>Raises one sword and drives it into the first free locator of a bow stage, from where spirits can knock it off.</summary>
public sealed class BossRivalActionThrowSword : BossRivalFsmStateAction
{
    const float MinAppearSeconds = 1, FloatingHeight = 0.5f;

    public Var<BowStageType> TargetBowStageType = BowStageType.CenterBowStage;
    public Var<float> AppearTime = 0.1f, AppearHeight = 9, MoveHeight = 20;

    /// <summary>He doesn't turn to a stage within this many degrees of his facing.</summary>
    public Var<float> NoTurnAngle = 20;
    public Var<float> TurnLocatorTime = 0.1f, MoveOverLocatorTime = 0.2f, TurnDownTime = 0.1f, FallTime = 0.2f;

    readonly Func<bool> _hasSwordMoved;

    /// <summary>The sword in flight.</summary>
    BossTigerSword? _sword;
    bool _isSwordMoved;

    public BossRivalActionThrowSword() => _hasSwordMoved = () => _isSwordMoved;

    protected override string ActionName => "SealSword";

    protected override void Begin() => Play(Throw(Boss.BowStageList[(int)TargetBowStageType.Value]));

    protected override void Abort()
    {
        ResetTriggers("AbortThrowSword", "ThrowSword");
        _sword?.Hide(immediately: false);
        _sword = null;
    }

    IEnumerator<Wait> Throw(BossRivalBowStage stage)
    {
        var index = stage.GetFreeSwordLocatorIndex();
        if (index < 0)
        {
            FsmActionUtils.LogError(this, $"弓矢台[{stage.Name}]の剣を刺す場所に空きがありません");
            yield break;
        }
        StartActionLookAt("Rival:ThrowSword", BossTarget.Partner);
        var toStage = (stage.Transform.Position - Body.Position).Flat();
        if (Maths.Angle(Body.Forward.Flat(), toStage) > NoTurnAngle.Value) yield return TurnTo(stage.Transform);

        if (Boss.SwordList.GetUsableSword() is not { } sword)
        {
            FsmActionUtils.LogError(this, "使用可能な剣がありません");
            yield break;
        }
        Raise(_sword = sword);
        yield return Wait.Seconds(MinAppearSeconds);
        yield return Wait.Until(_hasSwordMoved);

        var locator = stage.GetSwordLocatorTransform(index);
        sword.RequestMoveOverTarget(
            locator, MoveHeight.Value, TurnLocatorTime.Value, MoveOverLocatorTime.Value, TurnDownTime.Value, BeginMove());
        yield return Wait.Until(_hasSwordMoved);
        sword.RequestFall(locator, FallTime.Value, BeginMove());
        yield return Wait.Until(_hasSwordMoved);
        stage.SetSwordToSwordLocator(index, sword, breakable: true);
        _sword = null;
    }

    void Raise(BossTigerSword sword)
    {
        if (Animator.Current() is { NormalizedTime: >= 0.5f } state && state.IsNamed("ThrowSword")) Animator.SetTrigger("AbortThrowSword");
        Animator.SetTrigger("ThrowSword");
        Boss.PlayVoice(Boss.AttackVoiceId);
        var height = AppearHeight.Value;
        sword.RequestAppear(Body, Vector3.UnitY * height, height, 0, AppearTime.Value, FloatingHeight, BeginMove());
        Boss.OnInvokeComboAttack((int)AttackKind.ThrowSword);
        Boss.OnStartAttack(AttackKind.ThrowSword);
    }

    /// <summary>Returns the callback that ends the move.</summary>
    Action BeginMove()
    {
        _isSwordMoved = false;
        return () => _isSwordMoved = true;
    }
}

/// <summary>Strikes one bow stage with thunder. A strike that has started runs to its end even if the action is left.</summary>
public sealed class BossRivalActionThunderAttack : BossRivalFsmStateAction
{
    public Var<BowStageType> TargetBowStageType = BowStageType.CenterBowStage;

    protected override string ActionName => "ThunderAttack";

    protected override void Begin() => Play(Strike());
    protected override void Abort() => ResetTriggers("ThunderAttack");

    IEnumerator<Wait> Strike()
    {
        SayAfter(Boss.ThunderAttackVoiceDelayTime, Boss.ThunderAttackVoiceId);
        StartActionLookAt("Rival:ThunderAttack", BossTarget.Partner);
        Animator.SetTrigger("ThunderAttack");
        Boss.OnStartAttack(AttackKind.ThunderAttack);
        Boss.BowStageList[(int)TargetBowStageType.Value].StartThunder(Boss.Thunders[0], Boss.ThunderDamage);
        yield return WaitForState("ThunderAttack");
    }
}
