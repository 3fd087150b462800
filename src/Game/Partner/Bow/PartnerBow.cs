namespace Game;

/// <summary>The partner's bow: moves between her back and her hand, and plays the effects of charging and shooting.</summary>
public sealed class PartnerBow : Component
{
    /// <summary>How long the effect of a shot or an interrupted charge stays active.</summary>
    const float EffectSeconds = 2.5f;

    static readonly NameHash ChargeParam = "Charge", FinishParam = "Finish", InterruptParam = "Interrupt", ShootParam = "Shoot";

    public PortableObject _PortableObject = null!;
    public Animator? Animator;
    public Animator _ChargeEffectAnimator = null!;
    public Renderer? Mesh;

    Routine? _hideTimer;

    /// <summary>The bone that holds the bow; null while it hangs in its resting place.</summary>
    public Transform? CurrentAttachedTransform { get; private set; }
    public bool IsCharged { get; private set; }

    public void ChangeParent(Transform parent)
    {
        if (parent == CurrentAttachedTransform) return;
        _PortableObject.Attach(parent, Vector3.Zero, Quaternion.Identity);
        CurrentAttachedTransform = parent;
    }

    public void RevertDefaultParent()
    {
        if (CurrentAttachedTransform != null) _PortableObject.Detach(worldPositionStays: false);
        CurrentAttachedTransform = null;
    }

    /// <summary>Shows the charge, from 0 to 1, and flashes when it becomes full.</summary>
    public void Charge(float chargeRate)
    {
        if (_hideTimer != null) HideEffect();
        _ChargeEffectAnimator.Object.SetActive(true);
        _ChargeEffectAnimator.SetFloat(ChargeParam, chargeRate);
        if (chargeRate >= 1 && !IsCharged) _ChargeEffectAnimator.SetTrigger(FinishParam);
        IsCharged = chargeRate >= 1;
    }

    public void Discharge() => EndCharge(InterruptParam);
    public void Shoot() => EndCharge(ShootParam);

    public void HideEffect()
    {
        _ChargeEffectAnimator.Object.SetActive(false);
        IsCharged = false;
        _hideTimer?.Stop();
        _hideTimer = null;
    }

    public void ResetBow()
    {
        RevertDefaultParent();
        HideEffect();
    }

    protected override void Wake() => HideEffect();

    void EndCharge(NameHash trigger)
    {
        if (_hideTimer != null)
        {
            Log.Warning("既にエフェクト処理が実行中です");
            return;
        }
        _ChargeEffectAnimator.Object.SetActive(true);
        _ChargeEffectAnimator.SetTrigger(trigger);
        _hideTimer = Timers.After(this, EffectSeconds, HideEffect);
    }
}

/// <summary>Shows or hides the partner's bow, her arrows, or both.</summary>
public sealed class ShowPartnerBowAndArrow : InstantAction
{
    public enum ShowTarget { All, BowOnly, ArrowOnly }

    public ShowTarget Target;
    public Var<bool> IsShow;

    protected override void Run()
    {
        var mask = Target switch
        {
            ShowTarget.BowOnly => Partner.BowAndArrow.Bow,
            ShowTarget.ArrowOnly => Partner.BowAndArrow.Arrow,
            _ => Partner.BowAndArrow.Bow | Partner.BowAndArrow.Arrow,
        };
        var shown = Partner.Instance.ShowBowAndArrowState;
        Partner.Instance.ShowBowAndArrow(IsShow.Value ? shown | mask : shown & ~mask);
    }
}
