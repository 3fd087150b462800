namespace Content;

/// <summary>
/// Turns a mob's head to its target, lets it play while it has none, and shows the flashes and sounds for hits, going berserk and being
/// pointed at.
/// </summary>
[Runs(Late = LateOrder.LookAt)]
sealed class MobVisuals : Component
{
    const float FlashSeconds = 0.2f;
    const float MaxHeadYawDegrees = 60, HeadDegreesPerSecond = 240;

    /// <summary>How much the head lights up for each level of a pointing hand's reaction.</summary>
    const float PointedFlash = 0.3f;

    static readonly NameHash PointEmissionState = "PointEmissionState", IsAtLeisure = "IsAtLeisure";

    public Mob Mob = null!;

    /// <summary>Bursts at every hit; indexed by element.</summary>
    public ParticleSystem[] Sparks = [];

    int _hitPoint;
    bool _wasBerserk;
    float _flash, _headYaw;

    protected override void OnEnable() => _flash = _headYaw = 0;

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
        TurnHead();
    }

    void ShowHit()
    {
        _flash = 1;
        Sparks[(int)Mob.MobParamData.WeakSpiritType].Emit(Mob.IsAlive ? 10 : 26);
        if (Mob.IsAlive) SoundManager.Instance.Play3D("SE_MOB_HURT", Transform.Pose);
    }

    void TurnHead()
    {
        var yaw = Mob.LookAtSystem.CurrentLookAtTarget is { } target
            ? MathUtils.SignedAngleY(Transform.Forward, target.Position - Transform.Position)
            : 0;
        _headYaw = Maths.MoveTowards(_headYaw, Math.Clamp(yaw, -MaxHeadYawDegrees, MaxHeadYawDegrees), HeadDegreesPerSecond * Clock.Delta);
        Mob._Head!.LocalRotation = Maths.Euler(0, _headYaw, 0);
    }
}
