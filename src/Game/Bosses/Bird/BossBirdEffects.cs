namespace Game;

/// <summary>The Bird's particles, voices and animation sounds. Lives on the Bird's object.</summary>
public sealed class BossBirdEffects : Component
{
    public AnimationEventListener _AnimationEventListener = null!;
    public Transform _BulletLaunch = null!;
    public ParticleSystem _ChargeEffectParticle = null!, _SoundWaveEffectParticle = null!, _RapidShootEffect = null!, _ShootEffect = null!;

    /// <summary>Each on an object of its own, which is inactive until the map is entered.</summary>
    public ParticleSystem _LeftFeatherParticle = null!, _RightFeatherParticle = null!;

    /// <summary>Shown where the thrown fetters land.</summary>
    public SceneObject _FallingHitEffect = null!;

    /// <summary>The dust below the Bird while it swoops; its float "Intensity" is 0 at the start height and 1 on the ground.</summary>
    public Animator _HoveringDustEffect = null!;
    public float _HoveringDustStartHeight = 8;

    public SoundAgent _SoundAgent = null!, _VoiceSoundAgent = null!;
    public GroupId _AttackVoiceId = new(), _DamageVoiceId = new(), _LandingSEId = new();

    /// <summary>The least time between two wing or hover sounds, in seconds.</summary>
    public float _WingSEIntervalTime = 0.4f;

    readonly GroupId _hoverSEId = "SE_BOSS_01_MOTION_HOVER_[01-02]";
    bool _isHovering;
    float _nextWingSoundTime;

    public bool IsEnableWingSE { get; set; }

    public void PlayAttackVoice() => _VoiceSoundAgent.Play3D(_AttackVoiceId.Get());
    public void PlayDamageVoice() => _VoiceSoundAgent.Play3D(_DamageVoiceId.Get());
    public void PlayMoveSound() => _SoundAgent.Play3D("SE_BOSS_01_MOTION_MOVE");

    /// <summary>The two seconds of build-up before a shot.</summary>
    public IEnumerator<Wait> PlayBulletChargeEffect()
    {
        Restart(_ChargeEffectParticle);
        yield return Wait.Seconds(1);
        BossSound.Play("SE_BOSS_01_CHARGE", _BulletLaunch);
        yield return Wait.Seconds(1);
        Restart(_SoundWaveEffectParticle);
    }

    public void StopBulletChargeEffect()
    {
        _ChargeEffectParticle.Clear();
        _SoundWaveEffectParticle.Clear();
    }

    public void PlayRapidShootEffect() => Restart(_RapidShootEffect);
    public void StopRapidShootEffect() => _RapidShootEffect.Clear();
    public void PlayShootEffect() => Restart(_ShootEffect);

    public void PlayHoveringEffect() => _isHovering = true;

    public void StopHoveringEffect()
    {
        _isHovering = false;
        _HoveringDustEffect.SetFloat("Intensity", 0);
    }

    public void PlayFallingHitEffect(Vector3 position)
    {
        _FallingHitEffect.Transform.Position = position;
        _FallingHitEffect.SetActive(true);
        Timers.After(this, 1, () => _FallingHitEffect.SetActive(false));
    }

    public void ShowFeathers()
    {
        _LeftFeatherParticle.Object.SetActive(true);
        _RightFeatherParticle.Object.SetActive(true);
    }

    public void StopFeathers()
    {
        _LeftFeatherParticle.StopEmitting();
        _RightFeatherParticle.StopEmitting();
    }

    protected override void Wake()
    {
        _AnimationEventListener.AddListener("HoverSE", _ => PlayWingSound(isHover: true));
        _AnimationEventListener.AddListener("WingSE", _ => PlayWingSound(isHover: false));
        _AnimationEventListener.AddListener("LandingSE", _ => BossSound.Play(_LandingSEId.Get(), Transform));
        _AnimationEventListener.AddListener("DamageVoice", _ => PlayDamageVoice());
    }

    protected override void Step()
    {
        if (!_isHovering) return;
        var intensity = 0f;
        if (GroundProbe.Below(Transform.Position, _HoveringDustStartHeight) is { } ground)
        {
            _HoveringDustEffect.Transform.SetPose(ground, Quaternion.Identity);
            intensity = Maths.Clamp01(1 - (Transform.Position.Y - ground.Y) / _HoveringDustStartHeight);
        }
        _HoveringDustEffect.SetFloat("Intensity", intensity);
    }

    void PlayWingSound(bool isHover)
    {
        if (!IsEnableWingSE || Clock.Now < _nextWingSoundTime) return;
        _nextWingSoundTime = Clock.Now + _WingSEIntervalTime;
        if (isHover) BossSound.Play(_hoverSEId.Get(), _SoundAgent.Transform);
        else _SoundAgent.Play3D("SE_BOSS_01_MOTION_WING");
    }

    static void Restart(ParticleSystem effect)
    {
        effect.StopEmitting();
        effect.Play();
    }
}
