namespace Game;

/// <summary>Sets or resets a list of animator triggers on request.</summary>
public sealed class AnimatorSetTriggers : Component
{
    public sealed class AnimatorTrigger
    {
        public Animator? _Animator;
        [Names(Named.AnimatorParameter)] public string _TriggerName = "";
        public bool _IsResetTrigger;

        public void SetTrigger() => _Animator.Alive()?.SetBool(_TriggerName, !_IsResetTrigger);
    }

    public AnimatorTrigger[] _AnimatorTriggerList = [];

    public void SetAllTriggers()
    {
        foreach (var trigger in _AnimatorTriggerList) trigger.SetTrigger();
    }
}
