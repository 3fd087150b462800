namespace Game;

public sealed class SetPartnerJoinCureEnabled : InstantAction
{
    public Var<bool> IsEnabled;

    protected override void Run() => Partner.Instance.SetEnableJoinCure(IsEnabled.Value);
}

/// <summary>Base of the actions that change a setting of the partner's cure.</summary>
public abstract class JoinHandCureAction : InstantAction
{
    protected abstract void Apply(JoinHandCure cure);

    protected sealed override void Run()
    {
        if (Partner.IsExists) Apply(Partner.Instance.JoinHandCure);
        else Log.Warning("PartnerのJoinHandCureが存在しない");
    }
}

/// <summary>Sets the seconds between joining hands and the first healing step.</summary>
public sealed class SetJoinHandInitialCureWaitTime : JoinHandCureAction
{
    public bool RevertToDefault;
    public Var<float> InitialCureWaitTime;

    protected override void Apply(JoinHandCure cure) => cure.OverrideInitialCureWaitTime(!RevertToDefault, InitialCureWaitTime.Value);
}

/// <summary>Replaces or restores what she says during the cure, until the map is left.</summary>
public sealed class SetJoinHandCureVoices : JoinHandCureAction
{
    public enum SetValue { NoChange, Default, Override }

    public readonly record struct Voices(SetValue Set, VoicePlayListSO.Request[]? Requests = null, float StartTime = 0);

    public Voices CureCall, CureGuide, Curing, Cured;
    public bool EnableCallFlavorVoices = true;

    protected override void Apply(JoinHandCure cure)
    {
        Apply(CureCall, cure.OverrideCureCallVoice);
        Apply(CureGuide, cure.OverrideCureGuideVoice);
        Apply(Curing, cure.OverrideCuringVoice);
        Apply(Cured, cure.OverrideCuredVoice);
        cure.SetEnableCallFlavor(EnableCallFlavorVoices);
    }

    static void Apply(Voices voices, Action<bool, VoicePlayListSO.RequestList?, float> set)
    {
        if (voices.Set != SetValue.NoChange)
            set(voices.Set == SetValue.Override, VoicePlayListSO.RequestList.FromArray(voices.Requests), voices.StartTime);
    }
}

/// <summary>Waits for the healing to start or, without a start event, to start and stop again.</summary>
public sealed class WaitJoinHandCureState : FsmAction
{
    [Names(Named.Event)] public string? StartEvent, StopEvent;

    bool _isCureStarted;

    public override void Enter()
    {
        _isCureStarted = false;
        if (Partner.IsExists) return;
        Log.Warning("Partner が存在しない");
        Finish();
    }

    public override void Step()
    {
        if (Partner.Instance.JoinHandCure.IsCuring == _isCureStarted) return;
        if (_isCureStarted) Finish(StopEvent);
        else if (!string.IsNullOrEmpty(StartEvent)) Finish(StartEvent);
        _isCureStarted = true;
    }
}
