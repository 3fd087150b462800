namespace Game;

public sealed partial class HandDevice
{
    /// <summary>A sound alone, or the beginning, the middle and the end of a longer one, each of which ends the one before.</summary>
    public enum SELifeCycleType { Discrete, SequentialStart, SequentialLoop, SequentialEnd }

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
        if (SoundManager.IsExists) SoundManager.Instance.Play3D(seId, _SoundAgent.Transform.Pose);
    }

    public void StopSE() => _SoundAgent.Stop();
}
