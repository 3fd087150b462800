namespace Game;

/// <summary>Base of the Rival's attacks and stuns: turning to a target, looking at it, and brief effects.</summary>
public abstract class BossRivalFsmStateAction : BossAction<BossRival>
{
    const float TurnSeconds = 1, TurnDegreesPerSecond = 180;
    const float EffectSeconds = 2;

    LookAtSystem.Handle? _lookAt;

    protected override void End()
    {
        Boss.LookAtSystem?.ResetLayer(_lookAt);
        _lookAt = null;
    }

    /// <summary>The request on the base layer outlasts the action, so he keeps watching his last target.</summary>
    protected void StartActionLookAt(string name, Transform target)
    {
        LookAt(name, target);
        _lookAt = LookAt(name, target, LookAtSystem.LayerName.Action);
    }

    /// <summary>Takes a fixed time, whether or not he faces the target by then.</summary>
    protected Wait TurnTo(Transform target)
    {
        return Wait.Steps(Turn());

        IEnumerator<Wait> Turn()
        {
            var body = Boss.Transform;
            for (var time = 0f; time < TurnSeconds; time += Clock.Delta)
            {
                var yaw = body.Rotation.Yaw();
                var missing = Maths.DeltaAngle(yaw, MathUtils.LookRotationXZ(target.Position - body.Position).Yaw());
                body.Rotation = Maths.Euler(0, Maths.MoveTowards(yaw, yaw + missing, TurnDegreesPerSecond * Clock.Delta), 0);
                yield return Wait.Frame;
            }
        }
    }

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
