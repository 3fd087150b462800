namespace Content;

/// <summary>Builds the kidnapping: the dark ball, its beam, the cut-scene in which it swallows her, and her thanks for a rescue.</summary>
static class KidnappingModel
{
    /// <summary>By then the ball has swollen enough to cover her.</summary>
    const float VanishSeconds = 0.6f;
    const float FinishSeconds = 2;

    /// <summary>She catches her breath before she speaks.</summary>
    const float TalkDelaySeconds = 3;

    public static KidnappingSystem Build(SceneObject o, Partner partner)
    {
        var ball = DarkBall.Build(InactiveChild(o, "Ball"));
        var beam = InactiveChild(o, "Beam");
        var beamEnd = beam.Child("End").Transform;
        DarkBeam.Build(beam, beamEnd);

        var finish = new Sequence("Swallowed").WithDuration(FinishSeconds)
            .Signal(0, () => ball.SetTrigger("Death"))
            .Signal(0, () => PartnerVoices.Cry("Kidnapped"))
            .Signal(VanishSeconds, () => SoundManager.Instance.Play3D("SE_BLACKHOLE_CLOSE", o.Transform.Pose))
            .Signal(VanishSeconds, () => partner.SetHide(true));

        return o.Add(new KidnappingSystem
        {
            _Partner = partner,
            _LayerMask = Layers.Mask("Default"),
            // High enough for the cast's sphere to clear railings.
            _SphereCastStartOffset = Vector3.UnitY * 2.1f,
            _GravityBallAnimator = ball,
            _GravityBallCenter = o.Transform,
            _KidnappingBeamRoot = beam,
            _KidnappingBeamEnd = beamEnd,
            _FinishTimeline = InactiveChild(o, "Finish").Add(new Director { Sequence = finish, PlayOnActivate = true }),
            _EventFsm = o.Add<StateMachine>(m =>
            {
                m.State("Wait");
                m.State("Rescued", new WaitTime { Seconds = TalkDelaySeconds }).Then("Talk");
                m.State("Talk", new SayInBackground { TalkId = "VO_P0001_Rescued", When = ScreenText.Always }).Then("Wait");
                m.On(KidnappingSystem.FailedEventName, "Rescued");
            }),
            _StartSoundID = "SE_BLACKHOLE_START",
            _LoopSoundID = "SE_BLACKHOLE_LOOP",
            _AbsorbSoundID = "SE_BLACKHOLE_ABSORB",
            _CloseSoundID = "SE_BLACKHOLE_CLOSE",
            _StartVoiceID = PartnerVoices.Line("KidnapStart"),
            _LoopVoiceID = PartnerVoices.Line("KidnapLoop"),
            _CancelVoiceID = PartnerVoices.Line("KidnapCancel"),
        });
    }

    static SceneObject InactiveChild(SceneObject o, string name) => o.Child(name, c => c.SetActive(false));
}
