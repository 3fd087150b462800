using static Game.BossDragon;

namespace Game;

/// <summary>Base of the sword attacks. Blade and shockwave together hit at most once.</summary>
public abstract class BossDragonSlashAction : BossDragonFsmStateAction
{
    public const string TriggerOnEventName = "TriggerOn", TriggerOffEventName = "TriggerOff", ShockwaveEventName = "Shockwave";

    /// <summary>The animator's trigger and state, the sounds, and the seconds from the trigger to the swing's sound.</summary>
    protected sealed record Slash(AttackKind Kind, string Trigger, string State, string SwingSound, float SoundDelay, string HitSound);

    bool _isShockwaveRequested;

    protected abstract Slash Motion { get; }
    protected abstract BossDragonSword Sword { get; }
    protected abstract int Damage { get; }
    protected bool IsHit { get; private set; }

    protected override void LateUpdate()
    {
        if (_isShockwaveRequested && TryLaunch(Sword.SwordSlashShockwave.Transform)) _isShockwaveRequested = false;
    }

    protected override void Begin()
    {
        IsHit = false;
        Listen(TriggerOnEventName, () => Sword.SwordTrigger.Enabled = true);
        Listen(TriggerOffEventName, () => Sword.SwordTrigger.Enabled = false);
        Listen(ShockwaveEventName, () => _isShockwaveRequested = true);
        Sword.SwordTriggerDispatcher.TriggerEnterListener += OnHitSwordTrigger;
        Sword.ShockwaveTriggerDispatcher.TriggerEnterListener += OnHitSwordTrigger;
    }

    protected override void Abort()
    {
        ResetTriggers(Motion.Trigger);
        Sword.SwordSoundAgent.Stop();
    }

    protected override void End()
    {
        _isShockwaveRequested = false;
        Sword.SwordTrigger.Enabled = false;
        Sword.SwordTriggerDispatcher.TriggerEnterListener -= OnHitSwordTrigger;
        Sword.ShockwaveTriggerDispatcher.TriggerEnterListener -= OnHitSwordTrigger;
    }

    /// <summary>Places and activates the shockwave, after animation. Returns false to be asked again in the next frame.</summary>
    protected abstract bool TryLaunch(Transform shockwave);

    protected IEnumerator<Wait> Swing()
    {
        Animator.SetTrigger(Motion.Trigger);
        PlayAttackVoice();
        Start(PlaySwingSound());
        yield return WaitForState(Motion.State);
        Sword.SwordTrigger.Enabled = false;
    }

    IEnumerator<Wait> PlaySwingSound()
    {
        yield return Wait.Seconds(Motion.SoundDelay);
        Sword.SwordSoundAgent.Play3D(Motion.SwingSound);
    }

    void OnHitSwordTrigger(Collider other, TriggerEventDispatcher _)
    {
        if (IsHit || BossHit.Damage(other, Damage) == BossVictim.None) return;
        IsHit = true;
        Dragon.OnHitAttack(Motion.Kind);
        BossSound.Play(Motion.HitSound, other.Transform);
    }
}

/// <summary>Twists the upper body towards a victim, follows it for a while, and brings the left sword down.</summary>
public sealed class BossDragonActionVerticalSlashAttack : BossDragonSlashAction
{
    public const string HitGroundEventName = "HitGround";

    const string LookAtId = "Dragon:VSlash";
    const float TurnToTargetTime = 1.7f, ReturnTime = 1.2f;
    const float ShockwavePitch = 30;

    /// <summary>The largest twist either way, in degrees.</summary>
    public Var<float> TurnAngleLimit = 55;

    float _twist;

    protected override string ActionName => "VerticalSlashShockwave";
    protected override BossDragonSword Sword => Dragon.Left;
    protected override int Damage => Dragon.VerticalSlashDamage;

    protected override Slash Motion { get; } = new(AttackKind.VerticalSlash, "VSlash", "VerticalSlash",
        "SE_BOSS_04_SLASH_VERTICAL_ATTACK", SoundDelay: 2.5f, "SE_BOSS_04_SLASH_VERTICAL_HIT_PLAYER");

    /// <summary>Adds the twist to the animated pose, shared out among the bones.</summary>
    protected override void LateUpdate()
    {
        if (_twist != 0)
        {
            var share = Maths.AngleAxis(_twist / Dragon._UpperBodyBones.Length, Vector3.UnitY);
            foreach (var bone in Dragon._UpperBodyBones) bone.Rotation = share * bone.Rotation;
        }
        base.LateUpdate();
    }

    protected override void Begin()
    {
        base.Begin();
        _twist = 0;
        Listen(HitGroundEventName, () => BossSound.Play("SE_BOSS_04_SLASH_VERTICAL_HIT_OBJECT", Sword.SwordTrigger.Transform));
        Play(Attack());
    }

    protected override bool TryLaunch(Transform shockwave)
    {
        var direction = -Sword.SwordShockwavePoint.Right.Flat();
        if (direction.LengthSquared() <= 0.0001f) return false;
        shockwave.SetPose(Sword.SwordShockwavePoint.Position, Maths.LookRotation(direction));
        shockwave.SetLocalEulerAnglesX(ShockwavePitch);
        shockwave.Object.SetActive(true);
        return true;
    }

    IEnumerator<Wait> Attack()
    {
        var isPlayerTarget = IsPlayerTarget();
        var target = isPlayerTarget ? Player.Instance.Transform : Partner.Instance.Transform;
        LookAt(LookAtId, null);
        yield return Wait.Steps(Twist(AngleTo(target), TurnToTargetTime));

        Start(Follow(target));
        yield return Wait.Steps(Swing());
        if (!IsHit) Dragon.OnDodgeAttack(AttackKind.VerticalSlash);

        LookAt(LookAtId, BossTarget.Of(isPlayerTarget));
        yield return Wait.Steps(Twist(0, ReturnTime));
    }

    /// <summary>Whoever is beside a gimmick, else whoever is on the Dragon's isle, else the nearer one.</summary>
    bool IsPlayerTarget() => Dragon.GetVerticalSlashPriorityTarget() switch
    {
        PriorityTarget.Player => true,
        PriorityTarget.Partner => false,
        _ => Dragon.PlayerIsleIndex == Dragon.BossIsleIndex && (Dragon.PartnerIsleIndex != Dragon.BossIsleIndex || Dragon.IsPlayerNearer()),
    };

    float AngleTo(Transform target) => Math.Clamp(
        MathUtils.SignedAngleY(Body.Forward.Flat(), (target.Position - Body.Position).Flat()), -TurnAngleLimit.Value, TurnAngleLimit.Value);

    IEnumerator<Wait> Twist(float to, float seconds)
    {
        var from = _twist;
        return Tween(seconds, Easing.Type.EaseInOutCubic, k => _twist = Maths.Lerp(from, to, k));
    }

    IEnumerator<Wait> Follow(Transform target)
    {
        for (var time = 0f; time < Dragon.VerticalSlashHomingTime; time += Clock.Delta)
        {
            _twist = AngleTo(target);
            yield return Wait.Frame;
        }
    }
}

/// <summary>Sweeps the right sword sideways and sends a flat shockwave over the isle.</summary>
public sealed class BossDragonActionHorizontalSlashAttack : BossDragonSlashAction
{
    /// <summary>The shockwave is launched turned this many degrees from the Dragon's facing.</summary>
    public const float ShockwaveYaw = -45;

    /// <summary>The shockwave's height above the Dragon's root.</summary>
    public Var<float> ShockwaveHeightOffset = 7;

    protected override string ActionName => "HorizontalSlashShockwave";
    protected override BossDragonSword Sword => Dragon.Right;
    protected override int Damage => Dragon.HorizontalSlashDamage;

    protected override Slash Motion { get; } = new(AttackKind.HorizontalSlash, "HSlash", "HorizontalSlash",
        "SE_BOSS_04_SLASH_HORIZONTAL_ATTACK", SoundDelay: 2.7f, "SE_BOSS_04_SLASH_HORIZONTAL_HIT_PLAYER");

    protected override void Begin()
    {
        base.Begin();
        LookAt("Dragon:HSlash", BossTarget.Of(Dragon.IsPlayerNearer()));
        Play(Swing());
    }

    protected override void End()
    {
        base.End();
        Dragon.ResetHorizontalSlashCoolTime();
    }

    protected override bool TryLaunch(Transform shockwave)
    {
        var start = Sword.SwordShockwavePoint.Position with { Y = Body.Position.Y + ShockwaveHeightOffset.Value };
        shockwave.SetPose(start, Maths.LookRotation(Body.Forward, up: Body.Right));
        shockwave.AddLocalEulerAnglesY(ShockwaveYaw);
        shockwave.Object.SetActive(true);
        Dragon.DragonFlavorListener?.OnInvokeHorizontalSlash();
        return true;
    }
}
