namespace Game;

/// <summary>Draws the partner into the gravity ball, which kills her unless the player pulls her free.</summary>
public sealed class BossKirinActionAbsorbAttack : BossKirinRearingAttack
{
    enum State { PreWaitMove, MoveToLocator, PrepareAbsorb, Absorb, Success, Failure }

    const float AbsorbRadiusMetres = 1.5f;

    readonly SimpleStateMachine<State> _steps = new();
    PartnerCommandChain? _chain;
    SoundManager.Handle? _loopSound;
    IDisposable? _kidnappingHold;
    bool _hasKilled;

    protected override string ActionName => "AbsorbFetters";

    static Partner Partner => Partner.Instance;
    static Vector3 FettersPosition => Partner.Fetters.Transform.Position;

    protected override void LateUpdate()
    {
        if (Kirin.AbsorbBeamEndLocator.Object.Active) Kirin.AbsorbBeamEndLocator.Position = FettersPosition;
        base.LateUpdate();
    }

    protected override void Begin()
    {
        _hasKilled = false;
        RememberReturnPosition();
        LookAt("Kirin:AbsorbAttack", Partner.NeckTransform);
        StartSteps(_steps, State.PreWaitMove, Step);
        WaitForKidnapping();
    }

    protected override void Abort()
    {
        _chain?.RequestAbort = true;
        Release();
        ResetTriggers(StartTrigger, EndTrigger);
    }

    protected override void End()
    {
        base.End();
        _chain = null;
        _kidnappingHold?.Dispose();
    }

    void Step(State state, float time)
    {
        switch (state)
        {
            case State.PreWaitMove: WaitForKidnapping(); break;
            case State.MoveToLocator when StepRise(time, FettersPosition): _steps.ChangeState(State.PrepareAbsorb); break;
            case State.PrepareAbsorb when StepOpenBall(time): _steps.ChangeState(State.Absorb); break;
            case State.Absorb: Absorb(time); break;
            case State.Success: Swallow(time); break;
            case State.Failure: GiveUp(time); break;
        }
    }

    void WaitForKidnapping()
    {
        if (Partner.IsKidnapping) return;
        _kidnappingHold = Partner.KidnappingSystem.Hold(this);
        _steps.ChangeState(State.MoveToLocator);
    }

    void Absorb(float time)
    {
        if (time == 0) StartAbsorbing();
        if (_chain?.IsEnded() == false) return;
        if (GameManager.Instance.GameHealth.IsAlive()) Log.Warning("コマンドが終了しましたが、成否が不明です");
        _steps.ChangeState(State.Failure);
    }

    void StartAbsorbing()
    {
        var beam = Kirin.AbsorbBeamRoot;
        var fetters = Partner.Fetters;
        Kirin.AbsorbBeamEndLocator.Position = FettersPosition;
        beam.SetActive(true);
        Kirin.ActivateGravityBall();
        if (fetters.Grabbable.IsBeingGrabbed) Player.Instance.ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: false);
        BossSound.Play("SE_BOSS_03_ABSORB_PARTNER", beam.Transform);
        _loopSound = SoundManager.Instance.Play3D("SE_BOSS_03_ABSORB_PARTNER_LOOP", beam.Transform.Pose, isLoop: true);

        var speed = Kirin.AbsorbAttackAbsorbSpeed;
        _chain = fetters.RequestAbsorptionCommand("Kirin-AbsorbAttack",
            () => EndAbsorbing(State.Success), () => EndAbsorbing(State.Failure),
            Kirin.GravityBallEffect.Transform, AbsorbRadiusMetres, speed, grabbedSpeed: speed / 2);
        if (_chain?.FirstCommand is PartnerCommandAbsorption command && Kirin.AbsorbStartPartnerVoiceID is { } voice)
            command.StartVoiceID = voice;
    }

    void EndAbsorbing(State outcome)
    {
        if (_steps.CurrentState == State.Absorb) _steps.ChangeState(outcome);
    }

    /// <summary>Never finishes: the game's death sequence takes over.</summary>
    void Swallow(float time)
    {
        if (time == 0)
        {
            StopBeam();
            Kirin.PlayAbsorbAttackFinishTimeline();
        }
        if (_hasKilled || Kirin.IsPlayingAbsorbAttackFinishTimeline()) return;
        _hasKilled = true;
        Partner.InstantKill();
    }

    void GiveUp(float time)
    {
        if (time == 0)
        {
            BossSound.Play("SE_BOSS_03_ABSORB_PARTNER_RELEASE", Kirin.AbsorbBeamRoot.Transform);
            Animate(EndTrigger);
            Release();
        }
        StepReturn(fromPhase: 0.7f, toPhase: 0.9f);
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
