namespace Game;

/// <summary>Charges, warps next to the player, slashes, and warps back. Every entry into the slash's volume hurts.</summary>
public sealed class BossRivalActionWarpAttack : BossRivalFsmStateAction
{
    const float ArrivalMetres = 3.3f, NavMeshSearchMetres = 1;
    const float SlashSoundDelaySeconds = 0.1f;
    const int AllAreas = ~0;

    /// <summary>Along the world's axes, in the order in which they are tried.</summary>
    static readonly Vector3[] FallbackDirections = [new(0, 0, 1), new(-1, 0, 1), new(1, 0, 1), new(-1, 0, 0), new(1, 0, 0), new(0, 0, -1)];

    Vector3 _returnPos;

    protected override string ActionName => "SpaceAttack";

    SceneObject DamageVolume => Boss.WarpAttackEventDispatcher.Object;

    /// <summary>A walkable point near the player, preferably on the side towards the Rival.</summary>
    public Vector3 GetWarpPos()
    {
        var player = Player.Instance.Transform.Position;
        foreach (var direction in FallbackDirections.Prepend((Body.Position - player).Normalized()))
            if (NavMesh.Sample(player + direction * ArrivalMetres, NavMeshSearchMetres, AllAreas, out var hit)) return hit.Position;
        Log.Warning("[GetWarpPos] ボスのワープ先が見つかりません");
        return Body.Position;
    }

    protected override void Begin()
    {
        _returnPos = Body.Position;
        Listen("TriggerOn", () => DamageVolume.SetActive(true));
        Listen("TriggerOff", () => DamageVolume.SetActive(false));
        Listen("WarpTrailOn", () => Boss.WarpTrailEffect.Object.SetActive(true));
        Listen("WarpSlashOn", () => ShowBriefly(Boss.WarpSlashEffect));
        Boss.WarpAttackEventDispatcher.TriggerEnterListener += OnEnterSlash;
        StartActionLookAt("Rival:WarpAttack", BossTarget.Player);
        Play(Attack());
    }

    protected override void Abort()
    {
        ResetTriggers("WarpAttack_Start", "WarpAttack_Warp");
        Body.Position = _returnPos;
        Boss.WarpTrailEffect.Object.SetActive(false);
        Boss.WarpSlashEffect.SetActive(false);
    }

    protected override void End()
    {
        DamageVolume.SetActive(false);
        Boss.WarpAttackEventDispatcher.TriggerEnterListener -= OnEnterSlash;
        Boss.OnWarpAttackFinished();
    }

    IEnumerator<Wait> Attack()
    {
        yield return TurnTo(Player.Instance.Transform);

        Animator.SetTrigger("WarpAttack_Start");
        PlaySound("SE_BOSS_06_TELEPORT_ATTACK_CHARGE");
        Boss.PlayVoice(Boss.AttackVoiceId);
        Boss.OnStartAttack(BossRival.AttackKind.WarpAttack);
        // He takes his stance for one charge time and holds it for another.
        yield return Wait.Seconds(2 * Boss.WarpAttackChargeTime);

        yield return Animate("WarpAttack_Warp", "WarpAttackWarp");
        WarpTo(GetWarpPos());
        PlaySound("SE_BOSS_06_TELEPORT_ATTACK_MOVE");
        Timers.After(Boss, SlashSoundDelaySeconds, () => PlaySound("SE_BOSS_06_TELEPORT_ATTACK_SLASH"));
        yield return WaitForState("WarpAttackSlash");

        PlaySound("SE_BOSS_06_TELEPORT_ATTACK_MOVE");
        WarpTo(_returnPos);
        yield return WaitForState("WarpAttackWarpBack");
    }

    void WarpTo(Vector3 position) =>
        Body.SetPose(position, MathUtils.LookRotationXZ(Player.Instance.Transform.Position - position));

    void PlaySound(string id) => BossSound.Play(id, Boss.BodyCenterTransform);

    void OnEnterSlash(Collider other, TriggerEventDispatcher dispatcher)
    {
        if (BossHit.Damage(other, Boss.WarpAttackDamage) != BossVictim.None)
            BossSound.Play("SE_BOSS_06_TELEPORT_ATTACK_HIT", Boss.Sword.Transform);
    }
}

/// <summary>The particles that the Rival's body leaves behind when he warps.</summary>
public sealed class BossRivalWarpTrail : Component
{
    public ParticleSystem _TrailParticle = null!;

    public void Initialize(Renderer? emitterRenderer) => _TrailParticle.Surface = emitterRenderer;
}
