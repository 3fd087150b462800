namespace Game;

/// <summary>Tests whether a well-known character is speaking.</summary>
public sealed class IsVoicePlaying : FsmAction
{
    public ReferenceResolver.Type Target;
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    public override bool NeverFinishes => true;

    public override void Enter() => Send(ReferenceResolver.GetVocalizationController(Target)?.IsPlaying() == true ? YesEvent : NoEvent);
}
