namespace Game;

public sealed partial class Map
{
    const float SoundFadeOutTime = 0.5f;

    public SoundManager.Handle? BGMHandle { get; private set; }
    public SoundManager.Handle? EnvironmentSEHandle { get; set; }

    /// <summary>Replaces the current background music.</summary>
    public void PlayBGM(string bgmId, float volume, bool isLoop)
    {
        StopBGM();
        BGMHandle = SoundManager.Instance.Play2D(bgmId, volume, isLoop);
    }

    /// <summary>A negative time selects the default fade of half a second.</summary>
    public void StopBGM(float fadeOutTime = -1)
    {
        SoundPlayHelper.Stop(BGMHandle, fadeOutTime);
        BGMHandle = null;
    }

    public void PlayEnvironmentSE(string seId)
    {
        StopEnvironmentSE();
        EnvironmentSEHandle = SoundManager.Instance.Play2D(seId, isLoop: true);
    }

    public void StopEnvironmentSE(float fadeOutTime = -1)
    {
        SoundPlayHelper.Stop(EnvironmentSEHandle, fadeOutTime);
        EnvironmentSEHandle = null;
    }
}
