namespace Game;

public sealed partial class HandDevice
{
    /// <summary>A sound alone, or the beginning, the middle and the end of a longer one, each of which ends the one before.</summary>
    public enum SELifeCycleType { Discrete, SequentialStart, SequentialLoop, SequentialEnd }

    /// <summary>Lights up with every answer.</summary>
    public event Action? OnAnswer;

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

    /// <summary>Tells the player that the hand has understood, also where a press leads to nothing.</summary>
    public void Answer(string seId)
    {
        if (!IsSeen) return;
        Play3D(seId, SELifeCycleType.Discrete);
        OnAnswer?.Invoke();
    }

    void AnswerPress() => Answer(IsHoldingDevice ? "SE_PLY_DEVICE_TRIGGER" : "SE_PLY_HAND_PRESS");
}
