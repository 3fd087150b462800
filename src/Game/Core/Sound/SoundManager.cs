namespace Game;

/// <summary>Plays 2-D and 3-D sounds by ID on a fixed pool of channels.</summary>
public sealed partial class SoundManager : SingletonMonoBehaviour<SoundManager>
{
    public int _ChannelCount = 32;

    /// <summary>Sound tables registered at start-up; maps may add more.</summary>
    public SoundResourceSO[] _PreloadResources = [];

    /// <summary>One for each <see cref="Const.SoundGroup"/>.</summary>
    public GroupParam[] _GroupParams = [new("BGM"), new("SE"), new("SystemSE"), new("Voice")];

    /// <summary>Distance attenuation presets. The first is the default.</summary>
    public SoundSourceTemplate[] _SourceTemplates = [new("Default", new RollOff(3, 80))];

    static readonly PerGame<Action<string>?> UnknownIdListeners = new(() => null);

    readonly List<Channel> _channels = [];
    readonly Dictionary<string, ResourceData> _resourceDataById = [];
    int _nextResourceId, _lastFreeChannelIndex;
    bool _isEnableNonUISounds;
    Const.VoiceLanguage _currentLanguage;

    /// <summary>Identifies one playback. It goes stale when its channel plays the next sound.</summary>
    public readonly record struct Handle(int Index, int Counter = -1);

    /// <summary>Called right after a sound has started.</summary>
    public delegate void CallbackOnPlaying(SoundResourceSO.Data data, Handle handle, AudioSource source);

    public sealed record GroupParam(string AudioMixerGroupName, bool UseSpatializer = true)
    {
        public AudioMixerGroup CurrentAudioMixerGroup { get; } = new(AudioMixerGroupName);
    }

    public sealed record SoundSourceTemplate(string Name, RollOff RollOff);

    sealed record ResourceData(int ResourceId, SoundResourceSO.Data SOData);

    /// <summary>An unknown ID plays nothing and logs nothing; this event lets tests find misspelt ones.</summary>
    public static event Action<string>? UnknownIdRequested
    {
        add => UnknownIdListeners.Value += value;
        remove => UnknownIdListeners.Value -= value;
    }

    /// <summary>Plays a positional sound. Returns null if the ID is unknown, no channel is free or non-UI sounds are disabled.</summary>
    public Handle? Play3D(string? id, Pose pose, float volume = 1, bool isLoop = false, float fadeInTime = -1,
        CallbackOnPlaying? callbackOnPlaying = null, bool isUISound = false, string? templateName = null)
    {
        if (!_isEnableNonUISounds && !isUISound || Find(id) is not { } resource) return null;

        var template = FindTemplate(string.IsNullOrEmpty(templateName) ? resource.SOData.SourceTemplateName : templateName, resource);
        var spatialize = _GroupParams[(int)resource.SOData.Group].UseSpatializer;
        if (FindFreeChannel(template, spatialize) is not { } channel) return null;

        channel.Source.Pose = pose;
        channel.Source.RollOff = template.RollOff;
        return Begin(channel, resource, template, spatialize, 0, volume, isLoop, fadeInTime, callbackOnPlaying, isUISound);
    }

    public Handle? Play2D(string? id, float volume = 1, bool isLoop = false, float fadeInTime = -1) =>
        PlayDelayed2D(id, 0, volume, isLoop, fadeInTime);

    public Handle? PlayDelayed2D(string? id, float delayTime, float volume = 1, bool isLoop = false, float fadeInTime = -1)
    {
        if (!_isEnableNonUISounds || Find(id) is not { } resource) return null;

        var template = FindTemplate(resource.SOData.SourceTemplateName, resource);
        if (FindFreeChannel(template, useSpatializer: false) is not { } channel) return null;

        channel.Source.Pose = Pose.Identity;
        channel.Source.RollOff = null;
        return Begin(channel, resource, template, false, delayTime, volume, isLoop, fadeInTime, null, isUISound: false);
    }

    Handle Begin(Channel channel, ResourceData resource, SoundSourceTemplate template, bool spatialize, float delay, float volume,
        bool isLoop, float fadeInTime, CallbackOnPlaying? callbackOnPlaying, bool isUISound)
    {
        channel.SetUp(resource, _currentLanguage, template);
        channel.Source.Spatialize = spatialize;
        channel.Source.Group = _GroupParams[(int)channel.Group].CurrentAudioMixerGroup;
        channel.Source.Loop = isLoop;
        channel.Play(delay, volume, fadeInTime);
        var handle = channel.Handle;
        callbackOnPlaying?.Invoke(resource.SOData, handle, channel.Source);
        if (channel.Handle == handle) ApplyGlobalVolumes(channel, isUISound);
        return handle;
    }

    public void Stop(Handle? handle, float fadeTime = 0) => Valid(handle)?.Stop(fadeTime);

    public void Stop(AudioSource audioSource, float fadeTime = 0) => _channels.Find(c => c.Source == audioSource)?.Stop(fadeTime);

    public void StopByTag(int tag, float fadeTime = 0)
    {
        foreach (var channel in _channels)
            if (channel.Resource?.SOData.Tags.Contains(tag) == true) channel.Stop(fadeTime);
    }

    public void StopByGroup(Const.SoundGroup group, float fadeTime = 0, IReadOnlyCollection<Handle>? excludeHandles = null)
    {
        foreach (var channel in _channels)
            if (channel.Group == group && excludeHandles?.Contains(channel.Handle) != true) channel.Stop(fadeTime);
    }

    public void StopAllSounds(float fadeTime = 0)
    {
        foreach (var channel in _channels) channel.Stop(fadeTime);
    }

    public bool IsPlaying(Handle? handle, bool includedDelayedPlay = true) => Valid(handle)?.IsPlaying(includedDelayedPlay) == true;
    public void SetVolume(Handle? handle, float volume) => Valid(handle)?.SetMainVolume(volume);

    /// <summary>Moves a sound, and turns it to face <paramref name="towards"/> if that is given.</summary>
    public void SetTransform(Handle? handle, Transform trans, Transform? towards = null)
    {
        if (Valid(handle) is { } channel) channel.Source.Pose = Facing(trans, towards);
    }

    /// <summary>The pose of <paramref name="from"/>, turned to face <paramref name="towards"/> if that is given.</summary>
    internal static Pose Facing(Transform from, Transform? towards)
    {
        var direction = towards.Alive() is { } target ? target.Position - from.Position : Vector3.Zero;
        return direction.Normalized() == Vector3.Zero ? from.Pose : new Pose(from.Position, Maths.LookRotation(direction));
    }

    public Const.SoundFunctions GetSoundFunctions(Handle? handle) => Valid(handle)?.Functions ?? 0;

    /// <summary>Gets the language of a playing voice; returns false for any other handle.</summary>
    public bool GetChannelLanguage(Handle? handle, out Const.VoiceLanguage language)
    {
        var channel = Valid(handle);
        var speaks = channel is { Group: Const.SoundGroup.Voice } && channel.IsPlaying();
        language = speaks ? channel!.Language : Const.VoiceLanguage.ja;
        return speaks;
    }

    public SoundResourceSO.Data? GetSoundResource(string? id) => Find(id)?.SOData;

    /// <summary>Appends the handles of all playing loops and returns their number.</summary>
    public int GetLoopSoundHandles(List<Handle> handles)
    {
        var before = handles.Count;
        foreach (var channel in _channels)
            if (channel.Source.Loop && channel.IsPlaying()) handles.Add(channel.Handle);
        return handles.Count - before;
    }

    /// <summary>Affects only voices started afterwards.</summary>
    public void SetLanguage(Const.VoiceLanguage language) => _currentLanguage = language;

    /// <summary>While disabled, only UI sounds can start.</summary>
    public void SetEnableNonUISounds(bool enable) => _isEnableNonUISounds = enable;

    /// <summary>Registers sound tables and returns an ID for <see cref="RemoveSoundResource"/>.</summary>
    public int AddSoundResource(params SoundResourceSO[] resources)
    {
        var id = _nextResourceId++;
        foreach (var table in resources)
            foreach (var (name, row) in table.Dic)
            {
                _resourceDataById[name] = new ResourceData(id, row);
                // Pre-generate effects, which must start at once; voices, music and ambience may start a few frames late.
                var clip = row.GetAudioClip(default);
                if (row.Group != Const.SoundGroup.Voice && !clip.Stereo) clip.Prepare();
            }
        return id;
    }

    public void RemoveSoundResource(int resourceId)
    {
        foreach (var channel in _channels)
            if (channel.Resource?.ResourceId == resourceId) channel.Stop();
        foreach (var (name, resource) in _resourceDataById)
            if (resource.ResourceId == resourceId) _resourceDataById.Remove(name);
    }

    /// <summary>Switches between binaural (HRTF) rendering and stereo panning.</summary>
    public void ChangeSoundPlugin(bool useRoomAcoustics)
    {
        if (Audio.Binaural == useRoomAcoustics) return;
        Audio.Binaural = useRoomAcoustics;
        Log.Info(useRoomAcoustics ? "Audio output: binaural." : "Audio output: stereo panning.");
    }

    /// <summary>Debug listing with one line per channel.</summary>
    public string Dump() => string.Join('\n', _channels.Select(c => $"CH{c.Handle.Index:00} isPlaying={c.Source.IsPlaying}"));

    protected override void Wake()
    {
        if (!CheckInstance()) return;
        AddSoundResource(_PreloadResources);
        for (var i = 0; i < _ChannelCount; i++) _channels.Add(new Channel(i));
    }

    protected override void Start()
    {
        if (Framework.IsExists) Framework.Instance.ListenPauseCallback(OnPause);
    }

    protected override void Step()
    {
        foreach (var channel in _channels) channel.Step();
    }

    protected override void OnDestroy()
    {
        StopAllSounds();
        if (Framework.IsExists) Framework.Instance.RemovePauseCallback(OnPause);
    }

    ResourceData? Find(string? id)
    {
        if (string.IsNullOrEmpty(id)) return null;
        if (!_resourceDataById.TryGetValue(id, out var resource)) UnknownIdListeners.Value?.Invoke(id);
        return resource;
    }

    Channel? Valid(Handle? handle) =>
        handle is { } it && it.Index >= 0 && it.Index < _channels.Count && _channels[it.Index].Handle == it ? _channels[it.Index] : null;

    SoundSourceTemplate FindTemplate(string? name, ResourceData resource)
    {
        if (string.IsNullOrEmpty(name)) return _SourceTemplates[0];
        foreach (var template in _SourceTemplates)
            if (template.Name == name) return template;
        Log.Warning($"SoundSource設定のテンプレート {name} が見つからなかった (ID: {resource.SOData.Id})。\nデフォルトテンプレートで再生");
        return _SourceTemplates[0];
    }

    /// <summary>Searches round-robin, so that handles stay valid as long as possible. Never steals a playing channel.</summary>
    Channel? FindFreeChannel(SoundSourceTemplate template, bool useSpatializer)
    {
        Channel? fallback = null;
        var last = _lastFreeChannelIndex;
        for (var i = 1; i <= _channels.Count; i++)
        {
            var channel = _channels[(last + i) % _channels.Count];
            if (channel.IsPlaying()) continue;
            if (fallback == null)
            {
                fallback = channel;
                _lastFreeChannelIndex = channel.Handle.Index;
            }
            if (channel.Source.Spatialize == useSpatializer && (channel.Template == null || channel.Template == template)) return channel;
        }
        return fallback;
    }
}
