namespace Game;

/// <summary>The flinch after a core hit; it closes the shutter.</summary>
public sealed class BossBirdActionDamage : BossBirdFsmStateAction
{
    protected override void Begin() => Play(Flinch());
    protected override void End() => ResetTriggers("CoreDamage");

    IEnumerator<Wait> Flinch()
    {
        if (Bird.HitPoint >= 1) Bird.CloseCoreShutter();
        Effects.PlayDamageVoice();
        yield return Animate("CoreDamage", "coreDamage");
    }
}

/// <summary>Starts the death cut-scene. On the 12 o'clock gate the Bird also rises or sinks along its death curve.</summary>
public sealed class BossBirdDeadAction : BossBirdFsmStateAction
{
    protected override string? ActionName => null;

    protected override void Begin() => Play(Die());

    IEnumerator<Wait> Die()
    {
        Bird.RunDeadProcess();
        var curve = Bird._DeathMovementCurve;
        if (Bird.CurrentTorii != Stage._ToriiHead12OfClock || curve.Keys.Length == 0) yield break;

        var start = Body.Position;
        for (var time = 0f; time <= curve.Length; time += Clock.Delta)
        {
            Body.Position = start + Vector3.UnitY * curve.At(time);
            yield return Wait.Frame;
        }
    }
}

/// <summary>The Bird lands and rests, exhausted, with its core open.</summary>
public sealed class BossBirdActionWasteHeat : BossBirdFsmStateAction
{
    const float RestSeconds = 11.2f;

    protected override void Begin() => Play(Rest());
    protected override void End() => ResetTriggers("Landing", "Stun", "Stun_End");

    IEnumerator<Wait> Rest()
    {
        LookAt("Bird:WasteHeat", null);
        yield return Wait.Steps(StartLanding());
        yield return WaitForState("landing");
        Bird.OpenCoreShutter();
        Animator.SetTrigger("Stun");
        yield return Wait.Seconds(RestSeconds);
        yield return Animate("Stun_End", "stunEnd");
        Bird.CloseCoreShutter();
    }
}
