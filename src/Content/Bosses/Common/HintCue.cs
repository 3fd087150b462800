namespace Content;

/// <summary>Sends an event to a boss's hints whenever its condition becomes true.</summary>
sealed class HintCue(BossBase boss, string eventName, Func<bool> condition) : Component
{
    bool _wasTrue;

    protected override void Step()
    {
        var isTrue = condition();
        if (isTrue && !_wasTrue) boss.FlavorListener!.SendEventToFSM(eventName);
        _wasTrue = isTrue;
    }
}
