namespace Game;

/// <summary>Plays sounds by their IDs, in the world or straight into the ears.</summary>
public sealed partial class SoundManager : SingletonMonoBehaviour<SoundManager>
{
    /// <summary>One play of a channel. It goes stale when the channel plays its next sound.</summary>
    public readonly record struct Handle(int Index, int Counter = -1);

    /// <summary>Called when a sound has just begun.</summary>
    public delegate void CallbackOnPlaying(SoundResourceSO.Data data, Handle handle, AudioSource source);

    /// <summary>Plays at a place. None when the ID is unknown, all channels are busy or only menus may sound.</summary>
    public Handle? Play3D(string? id, Pose pose, float volume = 1, bool isLoop = false, float fadeInTime = -1,
        CallbackOnPlaying? callbackOnPlaying = null, bool isUISound = false, string? templateName = null) => null;

    public Handle? Play2D(string? id, float volume = 1, bool isLoop = false, float fadeInTime = -1) =>
        PlayDelayed2D(id, 0, volume, isLoop, fadeInTime);

    public Handle? PlayDelayed2D(string? id, float delayTime, float volume = 1, bool isLoop = false, float fadeInTime = -1) => null;

    public void Stop(Handle? handle, float fadeTime = 0) { }
    public void Stop(AudioSource audioSource, float fadeTime = 0) { }
    public void StopByTag(int tag, float fadeTime = 0) { }
    public void StopByGroup(Const.SoundGroup group, float fadeTime = 0, IReadOnlyCollection<Handle>? excludeHandles = null) { }
    public void StopAllSounds(float fadeTime = 0) { }

    public bool IsPlaying(Handle? handle, bool includedDelayedPlay = true) => false;
    public void SetVolume(Handle? handle, float volume) { }

    /// <summary>Moves a sound; it faces the second place if that is given.</summary>
    public void SetTransform(Handle? handle, Transform trans, Transform? towards = null) { }

    /// <summary>The rotation of a sound that looks from one place to another.</summary>
    internal static Quaternion Facing(Transform from, Transform towards)
    {
        var way = towards.Position - from.Position;
        return way.Normal() == Vector3.Zero ? from.Rotation : Maths.LookRotation(way);
    }

    public Const.SoundFunctions GetSoundFunctions(Handle? handle) => 0;

    /// <summary>The language in which a voice is being spoken.</summary>
    public bool GetChannelLanguage(Handle? handle, out Const.VoiceLanguage language)
    {
        language = Const.VoiceLanguage.ja;
        return false;
    }

    public SoundResourceSO.Data? GetSoundResource(string? id) => null;

    /// <summary>Adds the sounding loops to the list and says how many they are.</summary>
    public int GetLoopSoundHandles(List<Handle> handles) => 0;

    public void SetLanguage(Const.VoiceLanguage language) { }

    /// <summary>Off, only sounds of the menus play.</summary>
    public void SetEnableNonUISounds(bool enable) { }

    /// <summary>Makes the sounds of some tables known and returns the number by which to remove them.</summary>
    public int AddSoundResource(params SoundResourceSO[] resources) => 0;
    public void RemoveSoundResource(int resourceId) { }

    /// <summary>Chooses between sound that surrounds the head and plain panning.</summary>
    public void ChangeSoundPlugin(bool useRoomAcoustics, bool isForced = false) { }
}
