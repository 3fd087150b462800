namespace Game;

/// <summary>
/// A spot where a scripted scene plays. The player is moved onto it and limited to the actions that the scene allows. Everything is
/// restored when the event ends or is skipped.
/// </summary>
public sealed partial class EventSpot : Component
{
    [Flags]
    public enum PlayerActions { Turn = 1, Spirit = 2, Magnet = 4, HoldHand = 8, HoldDevice = 16, Move = 32 }

    static readonly NameHash Alpha = "Alpha", Vanish = "End", Standing = "Blend Tree", Vanished = "IdleAlphaEnd";

    /// <summary>The state machine that plays the scene, on a child object that is inactive until the event starts.</summary>
    public StateMachine _EventFSM = null!;
    public bool _ShowPlayerHand = true;
    public PlayerActions _AllowPlayerActionMask;

    // Fades through black, in seconds.
    public bool _UseStartFade = true;
    public float _StartFadeOutTime = 0.333f, _StartFadeInDelay, _StartFadeInTime = 0.5f;
    public bool _UseEndFade;
    public float _EndFadeOutTime = 0.5f, _EndFadeInTime = 0.333f;
    public bool _UseSkipFade = true;
    public float _SkipFadeOutTime = 0.2f, _SkipFadeDuration = 0.5f, _SkipFadeInTime = 0.2f;

    /// <summary>Optionally sets the hands' function mask when the event ends.</summary>
    public bool _SetEndPlayerFunctions;
    public HandDevice.Functions _EndPlayerFunctions = (HandDevice.Functions)(-1);

    public Action? _OnStart, _OnSkip;

    /// <summary>The argument is true if the event is about to restart.</summary>
    public Action<bool>? _OnEnd;

    /// <summary>The entry triggers for walking in and for warping in.</summary>
    public Collider? _FreeMoveTrigger;
    public EventSpotSnapArea? _WarpMoveSnapArea;

    /// <summary>The ground marker that shows where to stand.</summary>
    public Animator? _PlayerStandEffect;

    Routine? _hideEffectRoutine;

    public bool IsEnabled { get; set; } = true;

    /// <summary>True from the start request until the end or skip has completed.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>True once the event has been started at least once.</summary>
    public bool IsStarted { get; private set; }

    public void SetActive(bool active) => SetActive(active, active);

    public void SetActive(bool triggerActive, bool effectActive)
    {
        _FreeMoveTrigger?.Object.SetActive(triggerActive);
        _WarpMoveSnapArea?.Object.SetActive(triggerActive);
        ShowStandEffect(effectActive);
        if (IsRunning) return;

        if (!triggerActive)
        {
            Release(_attentionHolds);
        }
        else if (Partner.Instance.Fetters.StayOnFitLocator && _attentionHolds.Count == 0)
        {
            // While the fetters wait on their locator for the event, the partner only looks at things.
            HoldAttention(Partner.Instance);
            _attentionHolds.Add(Partner.Instance.BackgroundTalkController.HoldBody(this));
        }
    }

    protected override void Wake()
    {
        _EventFSM.Object.SetActive(false);
        if (_FreeMoveTrigger?.Object.ActiveSelf == true) ShowStandEffect(true);
    }

    void ShowStandEffect(bool show)
    {
        if (_PlayerStandEffect is not { } effect) return;
        if (show)
        {
            _hideEffectRoutine?.Stop();
            effect.Object.SetActive(true);
            effect.ResetTrigger(Vanish);
            if (!effect.Current().IsNamed(Standing)) effect.Play(Standing);
            effect.SetFloat(Alpha, 1);
        }
        else if (effect.Object.Active)
        {
            effect.SetTrigger(Vanish);
            _hideEffectRoutine?.Stop();
            _hideEffectRoutine = Timers.Run(this, HideWhenVanished(effect));
        }
    }

    IEnumerator<Wait> HideWhenVanished(Animator effect)
    {
        do yield return Wait.Frame;
        while (!effect.Current().IsNamed(Vanished));
        if (!IsRunning) effect.Object.SetActive(false);
    }
}
