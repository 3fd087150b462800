namespace Content;

/// <summary>Lets a mob play while it has no target, and shows the flashes and sounds for hits, rage and being pointed at.</summary>
sealed class MobVisuals : Component
{
    const float FlashSeconds = 0.2f;

    /// <summary>How much the head lights up for each level of a pointing hand's reaction.</summary>
    const float PointedFlash = 0.3f;

    static readonly NameHash PointEmissionState = "PointEmissionState", IsAtLeisure = "IsAtLeisure";

    public Mob Mob = null!;

    /// <summary>Bursts at every hit; indexed by element.</summary>
    public ParticleSystem[] Sparks = [];

    int _hitPoint;
    bool _wasBerserk;
    float _flash;

    protected override void OnEnable() => _flash = 0;

    protected override void LateStep()
    {
        if (Mob.HitPoint < _hitPoint) ShowHit();
        _hitPoint = Mob.HitPoint;
        if (Mob.AI.IsBerserker && !_wasBerserk) SoundManager.Instance.Play3D("SE_MOB_BERSERK", Transform.Pose);
        _wasBerserk = Mob.AI.IsBerserker;

        _flash = Maths.MoveTowards(_flash, 0, Clock.Delta / FlashSeconds);
        Mob._BodyRenderer.Values.Set("_Flash", _flash);
        Mob._HeadFilter.Values.Set("_Flash", MathF.Max(_flash, Mob._Animator.GetInt(PointEmissionState) > 1 ? PointedFlash : 0));
        Mob._Animator.SetBool(IsAtLeisure, Mob.NowState == Mob.MobState.Alive && Mob.AI.IsIdle);
    }

    void ShowHit()
    {
        _flash = 1;
        Sparks[(int)Mob.MobParamData.WeakSpiritType].Emit(Mob.IsAlive ? 10 : 26);
        if (Mob.IsAlive) SoundManager.Instance.Play3D("SE_MOB_HURT", Transform.Pose);
    }
}
