using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;
using static Engine.OpenAL;

namespace Engine;

/// <summary>The OpenAL output: a real audio device, or a loopback device that renders into memory for tests.</summary>
public sealed unsafe class AudioDevice : IDisposable
{
    /// <summary>Clips this long are music, of which only the latest few stay in memory.</summary>
    const float LongClipSeconds = 45;
    const int MaxLongClips = 3;

    /// <summary>Set when another output becomes the default, such as headphones that are plugged in.</summary>
    static volatile bool _hasDefaultChanged;

    readonly bool _loopback;
    readonly Dictionary<AudioClip, uint> _buffers = [];
    readonly List<AudioClip> _longClips = [];
    readonly List<AudioVoice> _voices = [];
    nint _device, _context;
    uint _filter, _effect, _slot;

    /// <summary>False while there is no output. The first one that is plugged in is opened.</summary>
    volatile bool _isOpen;

    /// <summary>Set when the device has been reopened, until the voices have been checked.</summary>
    volatile bool _wasReopened;

    bool _binaural = true;
    ReverbSettings _reverb;
    Task _opening = Task.CompletedTask;
    int _frames;

    /// <summary>Null if none was asked for, or without a sound library. Then the game runs silently.</summary>
    public static AudioDevice? Current { get; private set; }

    /// <summary>Opens the default output, or else the first one that is plugged in later. Returns null without a sound library.</summary>
    public static AudioDevice? OpenSpeakers()
    {
        using var mute = new StandardErrorMute();
        return Open(loopback: false);
    }

    public static AudioDevice OpenLoopback() => Open(loopback: true) ?? throw new InvalidOperationException("There is no sound library.");

    static AudioDevice? Open(bool loopback)
    {
        Current?.Dispose();
        try
        {
            Current = new AudioDevice(loopback);
        }
        catch (DllNotFoundException error)
        {
            Log.Warning($"The game runs without sound: {error.Message}");
        }
        return Current;
    }

    AudioDevice(bool loopback)
    {
        _loopback = loopback;
        if (!TryOpen()) Log.Warning("The game runs without sound: no sound card was found.");
        if (!loopback) WatchDefaultOutput();
    }

    /// <summary>Returns false if there is no output, or if it can't be used yet.</summary>
    bool TryOpen()
    {
        _device = _loopback ? alcLoopbackOpenDeviceSOFT(null) : alcOpenDevice(null);
        if (_device == 0) return false;
        fixed (int* attributes = ContextAttributes) _context = alcCreateContext(_device, attributes);
        if (_context == 0)
        {
            alcCloseDevice(_device);
            return false;
        }
        alcMakeContextCurrent(_context);

        alDistanceModel(0);
        _filter = New(alGenFilters);
        alFilteri(_filter, OpenAL.Type, FilterLowPass);
        _effect = New(alGenEffects);
        alEffecti(_effect, OpenAL.Type, EffectReverb);
        _slot = New(alGenAuxiliaryEffectSlots);
        SetReverb(default);
        _isOpen = true;
        return true;
    }

    int[] ContextAttributes =>
    [
        Hrtf, _binaural ? 1 : 0, OutputLimiter, 1,
        .. _loopback ? [Frequency, AudioClip.SampleRate, FormatChannels, Stereo, FormatType, Float] : (int[])[],
        0,
    ];

    /// <summary>Renders the loopback device's next samples as interleaved stereo.</summary>
    public float[] Render(float seconds)
    {
        var samples = new float[(int)(seconds * AudioClip.SampleRate) * 2];
        fixed (float* into = samples) alcRenderSamplesSOFT(_device, into, samples.Length / 2);
        return samples;
    }

    public void Dispose()
    {
        if (Current != this) return;
        Current = null;
        _opening.Wait();
        if (!_isOpen) return;
        alcMakeContextCurrent(0);
        alcDestroyContext(_context);
        alcCloseDevice(_device);
    }

    internal void Sync(List<AudioSource> sources, Pose listener, bool binaural, ReverbSettings reverb)
    {
        if (++_frames % 60 == 0 && !_loopback) FollowDefaultOutput();
        if (!_isOpen) return;
        if (_wasReopened)
        {
            _wasReopened = false;
            foreach (var voice in _voices) voice.RestartIfStopped();
        }
        if (binaural != _binaural)
        {
            _binaural = binaural;
            fixed (int* attributes = ContextAttributes) alcResetDeviceSOFT(_device, attributes);
        }

        alDeferUpdatesSOFT();
        if (reverb != _reverb) SetReverb(reverb);
        Vector3 forward = listener.Forward, up = listener.Rotation.Rotate(Vector3.UnitY);
        var axes = stackalloc[] { forward.X, forward.Y, -forward.Z, up.X, up.Y, -up.Z };
        alListener3f(Position, listener.Position.X, listener.Position.Y, -listener.Position.Z);
        alListenerfv(Orientation, axes);
        while (_voices.Count < sources.Count) _voices.Add(new AudioVoice(_filter, _slot));
        for (var i = 0; i < _voices.Count; i++) _voices[i].Sync(i < sources.Count ? sources[i] : null, listener.Position, this);
        alProcessUpdatesSOFT();
    }

    /// <summary>The clip's OpenAL buffer, or 0 while its samples are still being generated.</summary>
    internal uint BufferOf(AudioClip clip)
    {
        if (_buffers.TryGetValue(clip, out var known)) return known;
        if (clip.TakeSamples(wait: _loopback) is not { } samples) return 0;

        var buffer = New(alGenBuffers);
        fixed (short* data = samples)
            alBufferData(buffer, clip.Stereo ? Stereo16 : Mono16, data, samples.Length * sizeof(short), AudioClip.SampleRate);
        _buffers.Add(clip, buffer);
        if (clip.Length >= LongClipSeconds) AddLongClip(clip);
        return buffer;
    }

    /// <summary>Makes room by deleting the buffer of the oldest long clip that isn't playing.</summary>
    void AddLongClip(AudioClip clip)
    {
        if (_longClips.Count >= MaxLongClips && _longClips.Find(c => !_voices.Exists(v => v.AttachedBuffer == _buffers[c])) is { } oldest)
        {
            _longClips.Remove(oldest);
            _buffers.Remove(oldest, out var buffer);
            alDeleteBuffers(1, &buffer);
        }
        _longClips.Add(clip);
    }

    void SetReverb(ReverbSettings reverb)
    {
        _reverb = reverb;
        alEffectf(_effect, ReverbGain, reverb.Gain);
        alEffectf(_effect, ReverbHighGain, reverb.Brightness);
        alEffectf(_effect, ReverbDecayTime, Math.Clamp(reverb.Decay, 0.1f, 20));
        alEffectf(_effect, ReverbDecayHighRatio, 0.3f + 0.6f * reverb.Brightness);
        alAuxiliaryEffectSloti(_slot, SlotEffect, (int)_effect);
    }

    /// <summary>Older versions of the library don't report a change.</summary>
    static void WatchDefaultOutput()
    {
        var register = (delegate* unmanaged<delegate* unmanaged<int, int, nint, int, byte*, nint, void>, nint, void>)
            alcGetProcAddress(0, "alcEventCallbackSOFT");
        var enable = (delegate* unmanaged<int, int*, byte, byte>)alcGetProcAddress(0, "alcEventControlSOFT");
        if (register == null || enable == null) return;
        register(&OnDefaultChanged, 0);
        var change = DefaultDeviceChanged;
        enable(1, &change, 1);
    }

    /// <summary>OpenAL calls this on a thread of its own, on which the device can't be reopened.</summary>
    [UnmanagedCallersOnly]
    static void OnDefaultChanged(int change, int kind, nint device, int length, byte* message, nint user) =>
        _hasDefaultChanged |= kind == PlaybackDevice;

    /// <summary>
    /// Moves the sound to the default output when that has changed, or when the present one is gone, such as unplugged headphones.
    /// </summary>
    void FollowDefaultOutput()
    {
        if (!_opening.IsCompleted) return;
        if (!_isOpen)
        {
            if (_hasDefaultChanged) _opening = Task.Run(OpenFirstOutput);
            return;
        }
        int connected;
        alcGetIntegerv(_device, Connected, 1, &connected);
        if (connected != 0 && !_hasDefaultChanged) return;

        _hasDefaultChanged = false;
        var reopen = (delegate* unmanaged<nint, byte*, int*, byte>)alcGetProcAddress(_device, "alcReopenDeviceSOFT");
        if (reopen == null) return;
        var contextAttributes = ContextAttributes;
        // Opening an output can take longer than a frame.
        _opening = Task.Run(() =>
        {
            fixed (int* attributes = contextAttributes) _wasReopened = reopen(_device, null, attributes) != 0;
        });
    }

    void OpenFirstOutput()
    {
        _hasDefaultChanged = false;
        // What has just been plugged in may not be ready. Then the next attempt follows a second later.
        if (!TryOpen()) _hasDefaultChanged = true;
    }
}
