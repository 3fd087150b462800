namespace Game;

public sealed partial class Player
{
    /// <summary>The effects for hits on the player and on the partner, by damage.</summary>
    public HealthSystem.HitEffectMapping _PlayerHitEffects = [], _PartnerHitEffects = [];

    /// <summary>The red corners of a wounded player fade out and in.</summary>
    const float WoundFadeSeconds = 0.7f;

    GameHealth? _health;
    float _shownHealth = 1, _woundStrength = 1;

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
        _health = GameManager.Instance.GameHealth;
        _health.OnHitPlayer += OnHitPlayer;
        _health.OnHitPartner += OnHitPartner;
    }

    void StopListeningToHealth()
    {
        if (_health == null) return;
        _health.OnHitPlayer -= OnHitPlayer;
        _health.OnHitPartner -= OnHitPartner;
    }

    /// <summary>
    /// The red corners of a wounded player warn of death. They don't belong in story scenes and result rooms, nor after the last fight of a
    /// map, when nothing can hurt any more.
    /// </summary>
    void ShowWounds()
    {
        if (_health == null) return;
        var isInDanger = Map.Current is { CurrentState: Map.State.Entered, EventSpotManager: var spots } && spots?.ActiveEventSpot == null
            && !_health.InvincibleModeEnabled;
        _woundStrength = Maths.MoveTowards(_woundStrength, isInDanger ? 1 : 0, Clock.RealDelta / WoundFadeSeconds);
        var health = Maths.Lerp(1, _health.CurrentHitPoint / _health.MaxHitPoint, _woundStrength);
        if (health == _shownHealth) return;
        _shownHealth = health;
        _EyeEffect.SetPlayerHP(health);
    }

    void OnHitPlayer(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hitInfo) => ShowHit(_PlayerHitEffects, damage, hitInfo);
    void OnHitPartner(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hitInfo) => ShowHit(_PartnerHitEffects, damage, hitInfo);

    static void ShowHit(HealthSystem.HitEffectMapping effects, int damage, in HealthSystem.HitInfo hit) =>
        effects.ShowHitEffect(damage)?.ApplyTo(hit.Position, hit.Rotation, animator: null, voicePlayListPlayer: null, hp: null);
}
