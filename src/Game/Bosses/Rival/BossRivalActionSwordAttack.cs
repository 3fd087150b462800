namespace Game;

/// <summary>A vertical slash whose shockwave flies at the player or the partner, and hurts the first of them that it touches.</summary>
public sealed class BossRivalActionSwordAttack : BossRivalFsmStateAction
{
    const float ShockwavePitchDegrees = 30;

    public Var<bool> IsPlayerTarget;

    Transform _target = null!;
    bool _isShockwaveRequested, _isHit;

    protected override string ActionName => "VerticalSlashShockwave";

    /// <summary>The shockwave starts after animation, at the pose of the frame that asked for it.</summary>
    protected override void LateUpdate()
    {
        if (!_isShockwaveRequested) return;
        _isShockwaveRequested = false;
        var yaw = Maths.LookRotation(_target.Position - Boss.BodyCenterPos).Yaw();
        Boss.SwordShockwave.Transform.SetPose(Boss.BodyCenterPos, Maths.Euler(ShockwavePitchDegrees, yaw, 0));
        Boss.SwordShockwave.SetActive(true);
        BossSound.Play("SE_BOSS_06_SLASH_VERTICAL_ATTACK", Boss.Sword.Transform);
    }

    protected override void Begin()
    {
        _target = IsPlayerTarget.Value ? Player.Instance.Transform : Partner.Instance.Transform;
        _isShockwaveRequested = _isHit = false;
        StartActionLookAt("Rival:SwordAttack", BossTarget.Of(IsPlayerTarget.Value));
        Listen("SwordSlashOn", () => ShowBriefly(Boss.SwordSlashEffect));
        Listen("Shockwave", () => _isShockwaveRequested = true);
        Boss.SwordShockwaveEventDispatcher.TriggerEnterListener += OnEnterShockwave;
        Play(Attack());
    }

    protected override void Abort()
    {
        ResetTriggers("SwordAttack");
        Boss.SwordSlashEffect.SetActive(false);
    }

    protected override void End() => Boss.SwordShockwaveEventDispatcher.TriggerEnterListener -= OnEnterShockwave;

    IEnumerator<Wait> Attack()
    {
        const BossRival.AttackKind Kind = BossRival.AttackKind.SwordAttack;
        yield return TurnTo(_target);

        Animator.SetTrigger("SwordAttack");
        Boss.ShootTargetBeam(IsPlayerTarget.Value, Boss.SwordAttackChargeTime, (int)Kind);
        Boss.PlayVoice(Boss.AttackVoiceId);
        Boss.OnStartAttack(Kind);
        yield return WaitForState("SwordAttack");
        if (!_isHit) Boss.RivalFlavorListener?.OnMissAttack();
    }

    void OnEnterShockwave(Collider other, TriggerEventDispatcher dispatcher)
    {
        if (!_isHit) _isHit = BossHit.Damage(other, Boss.SwordAttackDamage) != BossVictim.None;
    }
}
