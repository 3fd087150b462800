using static Game.PartnerArrowActionPlayable;

namespace Content;

/// <summary>The timeline of one shot: the partner takes her bow, nocks an arrow, draws, and releases. She must face the target.</summary>
public static class BowShot
{
    // In seconds.
    const float TakeBowAt = 0.25f;
    const float NockAt = 0.65f;
    const float ChargeAt = 0.8f;
    const float AimSeconds = 0.4f;
    const float FollowThroughSeconds = 1.6f;

    /// <summary>The arrow's speed in m/s; it weighs 1 kg.</summary>
    const float Power = 32;

    static readonly NameHash Draw = "Bow_Draw";

    /// <summary>Adds the director to an object and deactivates it. Her bow and arrows must be shown when it plays.</summary>
    public static SceneObject Build(SceneObject o, Transform target, float chargeSeconds = 2)
    {
        var releaseAt = ChargeAt + chargeSeconds + AimSeconds;
        var shot = new Sequence("Bow shot").WithDuration(releaseAt + FollowThroughSeconds)
            .Signal(0, () => Raise(target))
            .Signal(ChargeAt, () => PlaySound("SE_PTN_BOW_DRAW"))
            .Signal(ChargeAt + chargeSeconds, () => PlaySound("SE_PTN_BOW_CHARGED"))
            .Signal(releaseAt, () => PlaySound("SE_PTN_BOW_SHOOT"))
            .Signal(releaseAt, () => Partner.Instance.Animator.SetBool(Draw, false));
        shot.Track<PartnerBowActionPlayableTrack>()
            .At(TakeBowAt, 0, new PartnerBowActionPlayable { _TakeBow = true })
            .At(releaseAt + 1, 0, new PartnerBowActionPlayable { _TakeBow = false });
        shot.Track<PartnerArrowActionPlayableTrack>()
            .At(NockAt, 0, new PartnerArrowActionPlayable { _RequestAction = RequestAction.Take })
            .At(releaseAt, 0, new PartnerArrowActionPlayable
            {
                _RequestAction = RequestAction.Shoot,
                _ShootTarget = new() { Target = target },
                _ShootPower = Power,
            });
        shot.Track<PartnerBowSetEffectTrack>()
            .At(ChargeAt, chargeSeconds, new PartnerBowSetEffect { _Type = PartnerBowSetEffect.Type.Charge })
            .At(releaseAt, 0, new PartnerBowSetEffect { _Type = PartnerBowSetEffect.Type.Shoot });
        o.SetActive(false);
        o.Add(new Director { Sequence = shot });
        return o;
    }

    /// <summary>
    /// The actions that start the shot. She must be in event mode, and every way out must lead through <see cref="Undo"/>.
    /// </summary>
    public static FsmAction[] Play(SceneObject shot, SceneObject target) =>
    [
        new SetPartnerTargetProxy { Target = target },
        new SayInBackground { TalkId = "VO_P0001_BowDraw", When = ScreenText.Always },
        new PlayTimeline { TimelineObject = shot, ActivateOnEnter = true },
    ];

    /// <summary>The actions that end a shot, finished or not, and then send <see cref="PartnerSteps.Done"/>.</summary>
    public static FsmAction[] Undo(SceneObject shot) =>
    [
        new DontCancelActionInEventMode(),
        new StopTimeline { TimelineObject = shot },
        new Call(Lower),
        new SetPartnerTargetProxy(),
        new SendEvent { Event = PartnerSteps.Done },
    ];

    /// <summary>Puts bow and arrow away, wherever a stopped shot has left them.</summary>
    static void Lower()
    {
        var partner = Partner.Instance;
        partner.Animator.SetBool(Draw, false);
        if (partner._PartnerArrowManager?.ArrowInHand != null)
        {
            partner.ChangeTakeArrowOwner(isHand: false);
            partner.PartnerBow!.Discharge();
        }
        partner.ChangeTakeBowOwner(isHand: false);
    }

    /// <summary>An empty quiver refills, so that interrupted or wasted shots never make a puzzle unsolvable.</summary>
    static void Raise(Transform target)
    {
        var partner = Partner.Instance;
        if (partner._PartnerArrowManager is { RemainingArrowsCount: <= 0 } arrows) arrows.ResetArrows();
        partner.PartnerBow!.HideEffect();
        partner.PartnerBow.Get<BowRig>()!.Target = target;
        partner.Animator.SetBool(Draw, true);
    }

    static void PlaySound(string id) => SoundManager.Instance.Play3D(id, Partner.Instance.PartnerBow!.Transform.Pose);
}
