namespace Game;

/// <summary>Draws the partner into the gravity ball, which kills her unless the player pulls her free.</summary>
public sealed class BossKirinActionAbsorbAttack : BossKirinRearingAttack
{
    const float AbsorbRadiusMetres = 1.5f;

    PartnerCommandChain? _chain;
    SoundManager.Handle? _loopSound;
    IDisposable? _kidnappingHold;

    protected override string ActionName => "AbsorbFetters";

    static Partner Partner => Partner.Instance;
    static Vector3 FettersPosition => Partner.Fetters.Transform.Position;

    protected override void LateUpdate()
    {
        if (Kirin.AbsorbBeamEndLocator.Object.Active) Kirin.AbsorbBeamEndLocator.Position = FettersPosition;
    }

    protected override void Begin()
    {
        RememberReturnPosition();
        LookAt("Kirin:AbsorbAttack", Partner.NeckTransform);
        Play(Attack());
    }

    protected override void Abort()
    {
        _chain?.RequestAbort = true;
        Release();
        ResetTriggers(StartTrigger, EndTrigger);
    }

    protected override void End()
    {
        _chain = null;
        _kidnappingHold?.Dispose();
    }

    IEnumerator<Wait> Attack()
    {
        while (Partner.IsKidnapping) yield return Wait.Frame;
        _kidnappingHold = Partner.KidnappingSystem.Hold(this);
        yield return Wait.Steps(RearUp(FettersPosition));

        StartBeam();
        bool? isAbsorbed = null;
        _chain = RequestAbsorption(onEnd: outcome => isAbsorbed ??= outcome);
        while (isAbsorbed == null && _chain?.IsEnded() == false) yield return Wait.Frame;

        if (isAbsorbed == true)
        {
            StopBeam();
            Kirin.PlayAbsorbAttackFinishTimeline();
            yield return Wait.Until(() => !Kirin.IsPlayingAbsorbAttackFinishTimeline());
            Partner.InstantKill();
            yield return WaitForGameOver();
        }
        if (isAbsorbed == null && GameManager.Instance.GameHealth.IsAlive()) Log.Warning("コマンドが終了しましたが、成否が不明です");
        BossSound.Play("SE_BOSS_03_ABSORB_PARTNER_RELEASE", Kirin.AbsorbBeamRoot.Transform);
        Release();
        yield return Wait.Steps(AnimateReturn(EndTrigger, fromPhase: 0.7f, toPhase: 0.9f));
    }

    void StartBeam()
    {
        var beam = Kirin.AbsorbBeamRoot;
        Kirin.AbsorbBeamEndLocator.Position = FettersPosition;
        beam.SetActive(true);
        BossSound.Play("SE_BOSS_03_ABSORB_PARTNER", beam.Transform);
        _loopSound = SoundManager.Instance.Play3D("SE_BOSS_03_ABSORB_PARTNER_LOOP", beam.Transform.Pose, isLoop: true);
    }

    /// <param name="onEnd">Is told whether the ball has swallowed her.</param>
    PartnerCommandChain? RequestAbsorption(Action<bool> onEnd)
    {
        var fetters = Partner.Fetters;
        if (fetters.Grabbable.IsBeingGrabbed) Player.Instance.ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: false);
        var speed = Kirin.AbsorbAttackAbsorbSpeed;
        var chain = fetters.RequestAbsorptionCommand("Kirin-AbsorbAttack", () => onEnd(true), () => onEnd(false),
            Kirin.GravityBallEffect.Transform, AbsorbRadiusMetres, speed, grabbedSpeed: speed / 2);
        if (chain?.FirstCommand is PartnerCommandAbsorption command && Kirin.AbsorbStartPartnerVoiceID is { } voice)
            command.StartVoiceID = voice;
        return chain;
    }

    void Release()
    {
        StopBeam();
        Kirin.HideGravityBall(immediately: false, isAbort: true);
    }

    void StopBeam()
    {
        Kirin.AbsorbBeamRoot.SetActive(false);
        BossSound.Stop(ref _loopSound);
    }
}
