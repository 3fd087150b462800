using static Game.PartnerArrowActionPlayable;

namespace Content;

/// <summary>The timeline of one shot: the partner takes her bow, nocks an arrow, draws, and releases. She must face the target.</summary>
public static class BowShot
{
    // In seconds.
    const float TakeBowAt = 0.25f;
    const float NockAt = 0.65f;
    const float ChargeAt = 0.8f;
    const float ChargeSeconds = 2;
    const float ReleaseAt = 3.2f;
    const float Duration = 4.8f;

    /// <summary>The arrow's speed in m/s; it weighs 1 kg.</summary>
    const float Power = 32;

    static readonly NameHash Draw = "Bow_Draw";

    /// <summary>Adds the director to an object and deactivates it. Her bow and arrows must be shown when it plays.</summary>
    public static SceneObject Build(SceneObject o, Transform target)
    {
        var shot = new Sequence("Bow shot").WithDuration(Duration)
            .Signal(0, () => Raise(target))
            .Signal(ChargeAt, () => PlaySound("SE_PTN_BOW_DRAW"))
            .Signal(ChargeAt + ChargeSeconds, () => PlaySound("SE_PTN_BOW_CHARGED"))
            .Signal(ReleaseAt, () => PlaySound("SE_PTN_BOW_SHOOT"))
            .Signal(ReleaseAt, () => Partner.Instance.Animator.SetBool(Draw, false));
        shot.Track<PartnerBowActionPlayableTrack>()
            .At(TakeBowAt, 0, new PartnerBowActionPlayable { _TakeBow = true })
            .At(ReleaseAt + 1, 0, new PartnerBowActionPlayable { _TakeBow = false });
        shot.Track<PartnerArrowActionPlayableTrack>()
            .At(NockAt, 0, new PartnerArrowActionPlayable { _RequestAction = RequestAction.Take })
            .At(ReleaseAt, 0, new PartnerArrowActionPlayable
            {
                _RequestAction = RequestAction.Shoot,
                _ShootTarget = new() { Target = target },
                _ShootPower = Power,
            });
        shot.Track<PartnerBowSetEffectTrack>()
            .At(ChargeAt, ChargeSeconds, new PartnerBowSetEffect { _Type = PartnerBowSetEffect.Type.Charge })
            .At(ReleaseAt, 0, new PartnerBowSetEffect { _Type = PartnerBowSetEffect.Type.Shoot });
        o.SetActive(false);
        o.Add(new Director { Sequence = shot });
        return o;
    }

    /// <summary>Puts bow and arrow away, wherever a stopped shot has left them.</summary>
    public static void Lower()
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
