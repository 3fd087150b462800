namespace Game;

public sealed partial class SoundManager
{
    public void SetVolume(Const.SoundVolumeCategory category, float volume) { }

    /// <summary>Lowers music and effects until <see cref="EndDucking"/> or the end of the sound given.</summary>
    public void StartDucking(float duckingVolume, float fadeTime, Handle? autoEndHandle = null) { }
    public void EndDucking() { }

    /// <summary>Fades to silence, which also holds for what begins later. The event's fade spares the music.</summary>
    public void StartFade(float fadeTime = 0, bool eventFade = false) { }
    public void EndFade(float fadeTime = 0, bool eventFade = false) { }

    /// <summary>Goes over to the room echo of that name.</summary>
    public void ChangeAudioMixerSnapshot(string snapshotName, float fadeTime) { }
}
