namespace Game;

/// <summary>Moves the bow into the partner's hand, or back to its resting place.</summary>
public sealed class PartnerBowActionPlayable : Clip<PartnerBowActionPlayableBehaviour>
{
    public bool _TakeBow;
}

public sealed class PartnerBowActionPlayableBehaviour : ClipBehaviour<PartnerBowActionPlayable>
{
    public override void OnStart(ClipFrame frame) => Partner.Instance.ChangeTakeBowOwner(Clip._TakeBow);
}

public sealed class PartnerBowActionPlayableTrack : Track<PartnerBowActionPlayable>;

/// <summary>Has the partner take an arrow, put it back, or shoot it.</summary>
public sealed class PartnerArrowActionPlayable : Clip<PartnerArrowActionPlayableBehaviour>
{
    public enum RequestAction { Take, Return, Shoot }

    public RequestAction _RequestAction;

    /// <summary>Without a target the arrow flies where it points.</summary>
    public PlayableTransformResolver? _ShootTarget;
    public float _ShootPower = 10;
}

public sealed class PartnerArrowActionPlayableBehaviour : ClipBehaviour<PartnerArrowActionPlayable>
{
    public override void OnStart(ClipFrame frame)
    {
        if (Clip._RequestAction == PartnerArrowActionPlayable.RequestAction.Shoot)
            Partner.Instance.RequestShootArrow(Clip._ShootTarget?.GetReference(frame.Director), Clip._ShootPower);
        else Partner.Instance.ChangeTakeArrowOwner(Clip._RequestAction == PartnerArrowActionPlayable.RequestAction.Take);
    }
}

public sealed class PartnerArrowActionPlayableTrack : Track<PartnerArrowActionPlayable>;

/// <summary>Plays an effect of the bow. A charge builds up over the length of the clip.</summary>
public sealed class PartnerBowSetEffect : Clip<PartnerBowSetEffectBehaviour>
{
    public enum Type { Charge, Interrupt, Shoot }

    public Type _Type;
}

public sealed class PartnerBowSetEffectBehaviour : ClipBehaviour<PartnerBowSetEffect>
{
    PartnerBow? _bow;

    bool IsCharge => Clip._Type == PartnerBowSetEffect.Type.Charge;

    public override void OnStart(ClipFrame frame)
    {
        _bow = Partner.Instance.PartnerBow;
        if (IsCharge) _bow?.Charge(0);
        else if (Clip._Type == PartnerBowSetEffect.Type.Interrupt) _bow?.Discharge();
        else _bow?.Shoot();
    }

    public override void OnFrame(ClipFrame frame)
    {
        if (IsCharge) _bow.Alive()?.Charge(Maths.Clamp01(frame.Time / frame.Duration));
    }

    public override void OnStop(ClipFrame frame, StopReason why)
    {
        if (IsCharge && frame.Time > 0 && why is StopReason.Exit or StopReason.End) _bow.Alive()?.Charge(1);
    }
}

public sealed class PartnerBowSetEffectTrack : Track<PartnerBowSetEffect>;
