namespace Game;

/// <summary>Takes a floating rock, locks on to the nearer of player and partner, and throws it.</summary>
public sealed class BossDragonActionRockAttack : BossDragonFsmStateAction
{
    public const string ParentOnEventName = "ParentOn", ParentOffEventName = "ParentOff";

    const float EventTimeoutSeconds = 10;

    public Var<float> PartnerTargetHeightOffset = 1.6f;

    /// <summary>Where the hand meets the rock, in the Dragon's space, and where it then holds it, in its own.</summary>
    public Var<Vector3> RockCatchOffset = new Vector3(-11.64f, 36.78f, -11.21f), RockOffsetPos = new Vector3(-3.5f, 0, 0);
    public Var<float> RockMoveSpeed = 5;

    /// <summary>The animation must raise its second event later than this after its first.</summary>
    public Var<float> LockOnTime = 3;

    BossDragonRock? _rock;
    bool _isWaitingForEvent;

    protected override string ActionName => "DragonRock";

    protected override void Begin()
    {
        Listen(ParentOnEventName, () => _isWaitingForEvent = false);
        Listen(ParentOffEventName, () => _isWaitingForEvent = false);
        Play(Attack());
    }

    protected override void End()
    {
        Dragon.StopTargetBeam();
        ResetTriggers("ThrowRock");
        if (_rock.Alive() is { } rock)
        {
            if (rock.IsAttaching) rock.Detach();
            rock.Break();
        }
        _rock = null;
    }

    IEnumerator<Wait> Attack()
    {
        var isPlayerTarget = Dragon.IsNearer(BossTarget.Player, BossTarget.Partner);
        LookAt("Dragon:Rock", BossTarget.Of(isPlayerTarget));
        var catchPoint = Body.PointToWorld(RockCatchOffset.Value);
        if ((_rock = Dragon.RockGroupController.GetRock(catchPoint, Dragon.RockAttackRockChargeTime)) is not { } rock)
        {
            Log.Warning("GetRockが失敗しました");
            yield break;
        }

        Animator.SetTrigger("ThrowRock");
        SetActionLookAt("Dragon:Rock(Throw)", null);
        PlayAttackVoice();
        yield return Wait.Steps(WaitForEvent(
            () => rock.Transform.Position = Maths.MoveTowards(rock.Transform.Position, catchPoint, RockMoveSpeed.Value * Clock.Delta)));
        if (_isWaitingForEvent) yield break;

        rock.Attach(Dragon.Left.Clip, RockOffsetPos.Value, Quaternion.Identity);
        BossSound.Play("SE_BOSS_04_MOTION_GRIP_ROCK", Dragon.Left.Clip);
        ReleaseActionLookAt();
        yield return Wait.Steps(LockOn(isPlayerTarget));

        var aim = isPlayerTarget
            ? BossTarget.Player.Position
            : Partner.Instance.Transform.Position + Vector3.UnitY * PartnerTargetHeightOffset.Value;
        yield return Wait.Steps(WaitForEvent());
        if (_isWaitingForEvent) yield break;

        BossSound.Play("SE_BOSS_04_MOTION_ROCK_THROW", rock.Transform);
        rock.Detach();
        rock.Throw(Dragon, Dragon.RockAttackRockDamage, aim, Dragon.RockAttackThrowForce);
        _rock = null;
        while (Animator.Current().IsNamed("throwRock")) yield return Wait.Frame;
    }

    IEnumerator<Wait> LockOn(bool isPlayerTarget)
    {
        var seconds = LockOnTime.Value;
        var start = Body.Rotation;
        var end = MathUtils.LookRotationXZ(BossTarget.Of(isPlayerTarget).Position - Body.Position);
        Dragon.ShootTargetBeam(isPlayerTarget, seconds, (int)BossDragon.AttackKind.Rock);
        return Tween(seconds, Easing.Type.EaseInOutCubic, k => Body.Rotation = Maths.Nlerp(start, end, k));
    }

    /// <summary>Waits for the next grip or release event. After a time-out, the action is still marked as waiting.</summary>
    IEnumerator<Wait> WaitForEvent(Action? everyFrame = null)
    {
        _isWaitingForEvent = true;
        for (var time = 0f; _isWaitingForEvent && time < EventTimeoutSeconds; time += Clock.Delta)
        {
            everyFrame?.Invoke();
            yield return Wait.Frame;
        }
        if (_isWaitingForEvent) Log.Warning($"{Dragon.Name}: the throw animation raised no event.");
    }
}
