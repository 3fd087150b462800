/*
 * Drives the bond's effect from a timed routine instead of the distance. StartEventMode replaces
 * any running routine, EventMode raises the weight and later fades it out, and LeaveEventMode
 * silences the sound, hides the active effect and hands control back to Step. EndEventMode leaves
 * early, either at once or through a run that only fades.
 */
namespace Game;

public sealed partial class PlayerPartnerBond
{
    Routine? _eventMode;

    /// <summary>True while a scripted event drives the effect instead of the distance; the bond deals no damage then.</summary>
    public bool IsEventMode { get; private set; }

    /// <summary>A negative start intensity continues from the current one. The duration includes the fade-out.</summary>
    public void StartEventMode(float intensity, float duration, float fadeInTime, float fadeOutTime, Action? onFinish, float startIntensity)
    {
        // Two routines would both write the weight. A stopped one doesn't reach its onFinish.
        _eventMode?.Stop();
        _eventMode = Run(EventMode(intensity, duration, fadeInTime, fadeOutTime, onFinish, startIntensity));
    }

    public void EndEventMode(float fadeOutTime)
    {
        if (!IsEventMode) return;
        if (fadeOutTime > 0)
        {
            // The duration equals the fade-out time, so the whole run is a fade from the current
            // weight.
            StartEventMode(0, fadeOutTime, 0, fadeOutTime, null, startIntensity: -1);
            return;
        }
        _eventMode?.Stop();
        LeaveEventMode();
    }

    IEnumerator<Wait> EventMode(
        float intensity, float duration, float fadeInTime, float fadeOutTime, Action? onFinish, float startIntensity)
    {
        IsEventMode = true;
        var start = startIntensity < 0 ? CurrentWeight : startIntensity;
        SetVolume(Maths.Lerp(0.5f, 1, intensity));

        // A fade of 2 s in a run of 5 s starts at 3 s; one longer than the run starts at 0.
        var fadeOutStart = MathF.Max(0, duration - fadeOutTime);
        float? last = null;
        for (var time = 0f; time < duration;)
        {
            time += Clock.Delta;
            if (time < fadeOutStart)
            {
                Show(fadeInTime <= 0 ? intensity : Maths.Lerp(start, intensity, time / fadeInTime));
            }
            else
            {
                // Taken once, because Show changes CurrentWeight each frame and the fade would
                // otherwise compound.
                last ??= CurrentWeight;
                Show(fadeOutTime <= 0 ? 0 : Maths.Lerp(last.Value, 0, (time - fadeOutStart) / fadeOutTime));
            }
            yield return Wait.Frame;
        }
        // Leaving first lets onFinish start a new event without this run hiding it again.
        LeaveEventMode();
        onFinish?.Invoke();
    }

    float CurrentWeight => _active?.GetFloat(Weight) ?? 0;

    void LeaveEventMode()
    {
        SetVolume(0);
        Hide(_active);
        IsEventMode = false;
    }
}
