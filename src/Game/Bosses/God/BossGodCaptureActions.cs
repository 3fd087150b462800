namespace Game;

/// <summary>Raises the capture level and plays its cut-scene. At the last level it kills the partner and never finishes.</summary>
public sealed class BossGodActionProceedCapture : BossGodFsmStateAction
{
    /// <summary>The bond effect's intensity at the second and at the last level.</summary>
    public Var<float> EffectIntensityMin = 0.3f, EffectIntensityMax = 1;

    /// <summary>In seconds.</summary>
    public Var<float> EffectFadeInTime = 1, EffectDuration = 5, EffectFadeOutTime = 1;

    Director Timeline => Boss.ProceedCaptureTimeline;

    protected override void Begin()
    {
        Boss.SetCaptureLevel(Boss.CaptureLevel + 1);
        Timeline.Object.SetActive(true);
        Timeline.Play();

        var progress = (Boss.CaptureLevel - 2f) / (BossGod.CaptureLevelMax - 2);
        Player.Instance.PlayerPartnerBond?.StartEventMode(float.Lerp(EffectIntensityMin.Value, EffectIntensityMax.Value, progress),
            EffectDuration.Value, EffectFadeInTime.Value, EffectFadeOutTime.Value, onFinish: null, startIntensity: -1);
        Play(Proceed());
    }

    protected override void End()
    {
        Timeline.Stop();
        Timeline.Object.SetActive(false);
    }

    IEnumerator<Wait> Proceed()
    {
        yield return Wait.Until(() => !Timeline.IsPlaying);
        if (!Boss.IsCaptureFinished) yield break;
        Boss.FinishCapture();
        yield return WaitForGameOver();
    }
}

/// <summary>Tests whether the time of the current capture level is up.</summary>
public sealed class BossGodCanProceedCapture : BossQuery<BossGod>
{
    protected override bool Test() => Boss.ElapsedCaptureTime >= Boss.CaptureLimitTimeEachLevel;
}

/// <summary>Sets the partner down at a locator after the God's death.</summary>
public sealed class BossGodAbortCapture : InstantAction
{
    public Var<SceneObject?> BossGodObject, PartnerLocator;
    public Var<string> PartnerAnimTrigger = "";
    public Var<int> PartnerRPAPriority = 0;

    protected override void Run() =>
        BossGodObject.Value!.Get<BossGod>()!.AbortCapture(PartnerLocator.Value!.Transform, PartnerAnimTrigger.Value,
            PartnerRPAPriority.Value);
}

/// <summary>Tells the God's state machine, from another one, to let the God appear.</summary>
public sealed class BossGodStartAppearEvent : InstantAction
{
    public Var<SceneObject?> BossGodObject;

    protected override void Run() => BossGodObject.Value!.Get<BossGod>()!.StartAppearEvent();
}
