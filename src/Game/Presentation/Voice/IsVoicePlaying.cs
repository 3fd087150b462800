namespace Game;

/// <summary>Tests whether a well-known character is speaking. It never finishes; its event leaves the state.</summary>
public sealed class IsVoicePlaying : FsmAction
{
    public ReferenceResolver.Type Target;
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    public override void Enter() => Send(ReferenceResolver.GetVocalizationController(Target)?.IsPlaying() == true ? YesEvent : NoEvent);
}
