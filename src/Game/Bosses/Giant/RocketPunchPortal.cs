namespace Game;

/// <summary>The portal of a summoned rocket punch. A clipping plane hides what is still behind it.</summary>
sealed class RocketPunchPortal
{
    const float DepthMetres = 4.5f, SlideSeconds = 0.5f;

    readonly BossGiantRocketPunch _punch;
    Routine? _running;

    public RocketPunchPortal(BossGiantRocketPunch punch)
    {
        _punch = punch;
        punch._HandRenderer.Materials = [punch._ClippingMaterial!];
        SetClipping(false);
    }

    Animator Effect => _punch._SummonEffectAnimator!;
    Transform Joint => _punch._RocketPunchJointTransform;

    public void Open(float totalSeconds, string soundId)
    {
        var outwards = -Joint.Right;
        // Deactivation resets an effect that is still closing.
        Effect.Object.SetActive(false);
        Effect.Transform.SetPose(Joint.Position, Maths.LookRotation(outwards));
        Effect.Object.SetActive(true);
        BossSound.Play(soundId, Effect.Transform);
        _punch._HandRenderer.Values.Set("_ClippingCenter", new Vector4(Joint.Position, 0));
        _punch._HandRenderer.Values.Set("_ClippingNormal", new Vector4(outwards, 0));
        SetClipping(true);
        _punch.Transform.SetPose(Joint.Position + Joint.Right * DepthMetres, Joint.Rotation);
        Replace(SlideOut(delay: MathF.Max(totalSeconds - SlideSeconds, 0)));
    }

    public void CloseBehindPunch() => Replace(Close(delay: 1));

    /// <summary>Closes a portal whose punch will not be shot.</summary>
    public void Abort()
    {
        if (Effect.Object.ActiveSelf) Replace(Close(delay: 0));
    }

    void Replace(IEnumerator<Wait> steps)
    {
        _running?.Stop();
        _running = Timers.Run(_punch, steps);
    }

    IEnumerator<Wait> SlideOut(float delay)
    {
        yield return Wait.Seconds(delay);
        for (var time = 0f; _punch.State == BossGiantRocketPunch.PunchState.Summon; time += Clock.Delta)
        {
            _punch.Transform.Position = Joint.Position + _punch.Transform.Right * Maths.Lerp(DepthMetres, 0, time / SlideSeconds);
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> Close(float delay)
    {
        const float FadeSeconds = 1.5f;
        yield return Wait.Seconds(delay);
        SetClipping(false);
        Effect.SetTrigger("Disable");
        yield return Wait.Seconds(FadeSeconds);
        Effect.Object.SetActive(false);
    }

    void SetClipping(bool isOn)
    {
        _punch._HandRenderer.Values.Set("_ClippingEmissionIntensity", isOn ? 1 : 0);
        _punch._HandRenderer.Values.SetKeyword("_EnableClipping", isOn);
    }
}
