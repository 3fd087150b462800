namespace Game;

/// <summary>Base of the Rival's attacks and stuns: turning to a target, looking at it, and brief effects.</summary>
public abstract class BossRivalFsmStateAction : BossAction<BossRival>
{
    const float TurnSeconds = 1, TurnDegreesPerSecond = 180;
    const float EffectSeconds = 2;

    /// <summary>The request on the base layer outlasts the action, so he keeps watching his last target.</summary>
    protected void StartActionLookAt(string name, Transform target)
    {
        LookAt(name, target);
        SetActionLookAt(name, target);
    }

    protected Wait TurnTo(Transform target) => Wait.Steps(Track(target, TurnSeconds, TurnDegreesPerSecond));

    /// <summary>The line is said even if the action has ended by then, unless he is dead.</summary>
    protected void SayAfter(float seconds, string? voiceId) => Timers.After(Boss, seconds, () =>
    {
        if (!Boss.IsDead) Boss.PlayVoice(voiceId);
    });

    protected static void ShowBriefly(SceneObject effect)
    {
        effect.SetActive(true);
        Timers.After(effect, EffectSeconds, () => effect.SetActive(false));
    }
}
