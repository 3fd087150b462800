namespace Game;

public sealed partial class Player
{
    /// <summary>The effects for hits on the player and on the partner, by damage.</summary>
    public HealthSystem.HitEffectMapping _PlayerHitEffects = [], _PartnerHitEffects = [];

    GameHealth? _health;

    /// <summary>Damages the shared health as a hit on the player. By default the hit comes from the front.</summary>
    public void DamagePlayer(int damageAmount, HealthSystem.DamageSource source,
        Vector3? hitPos = null, Quaternion? hitDir = null, bool ignoreShieldMode = false)
    {
        var direction = hitDir ?? Maths.LookRotation(-Transform.Forward);
        _health?.DamagePlayer(damageAmount, source, hitPos ?? Transform.Position, direction, ignoreShieldMode);
    }

    /// <summary>Shows a marker that points to an off-screen attacker.</summary>
    public void OnHitInvisibleEnemyAttack(Transform attacker) => _EnemyPositionHintController?.StartTracking(attacker);

    /// <summary>Plays the player's death: the link fades out and the screen turns black.</summary>
    public void Death(Action onFinish)
    {
        SetEventMode(true);
        LinkFade(fadeIn: false, CurrentLinkEffectType, autoOff: false, () =>
        {
            ScreenFade.Play(Color.Black, 0, 0);
            ResetLinkFade();
            _DiveInControl.Reset();
            onFinish();
        });
    }

    void ListenToHealth()
    {
        if (!GameManager.IsExists) return;
        _health = GameManager.Instance.GameHealth;
        _health.OnHPChanged += OnHPChanged;
        _health.OnHitPlayer += OnHitPlayer;
        _health.OnHitPartner += OnHitPartner;
    }

    void StopListeningToHealth()
    {
        if (_health == null) return;
        _health.OnHPChanged -= OnHPChanged;
        _health.OnHitPlayer -= OnHitPlayer;
        _health.OnHitPartner -= OnHitPartner;
    }

    void OnHPChanged(int hp, float hpRate, GradualHPEffectData? data) => _EyeEffect.SetPlayerHP(hpRate);
    void OnHitPlayer(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hitInfo) => ShowHit(_PlayerHitEffects, damage, hitInfo);
    void OnHitPartner(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hitInfo) => ShowHit(_PartnerHitEffects, damage, hitInfo);

    static void ShowHit(HealthSystem.HitEffectMapping effects, int damage, in HealthSystem.HitInfo hit) =>
        effects.ShowHitEffect(damage)?.ApplyTo(hit.Position, hit.Rotation, animator: null, voicePlayListPlayer: null, hp: null);
}
