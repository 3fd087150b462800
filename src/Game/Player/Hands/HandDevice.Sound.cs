namespace Game;

public sealed partial class HandDevice
{
    /// <summary>A one-shot sound, or the start, loop and end of a sequence. Start and end stop a running loop.</summary>
    public enum SELifeCycleType { Discrete, SequentialStart, SequentialLoop, SequentialEnd }

    /// <summary>Raised by <see cref="PlayInputFeedback"/>, so that the model can flash.</summary>
    public event Action? OnInputFeedback;

    public void Play3D(string? seId, SELifeCycleType lifeCycle, bool isUISound = false)
    {
        if (lifeCycle == SELifeCycleType.SequentialLoop)
        {
            _SoundAgent.Play3D(seId, isLoop: true);
            return;
        }
        if (lifeCycle != SELifeCycleType.Discrete) StopSE();
        else if (isUISound)
        {
            _SoundAgent.PlayUISound(seId);
            return;
        }
        SoundManager.Instance.Play3D(seId, _SoundAgent.Transform.Pose);
    }

    public void StopSE() => _SoundAgent.Stop();

    /// <summary>Acknowledges an input with a sound and a flash, also when the input has no effect.</summary>
    public void PlayInputFeedback(string seId)
    {
        if (IsVisible) Play3D(seId, SELifeCycleType.Discrete);
        Flash();
    }

    /// <summary>The buttons that pull and push only flash: each notch of a mouse wheel presses one of them.</summary>
    void Flash()
    {
        if (IsVisible) OnInputFeedback?.Invoke();
    }
}
