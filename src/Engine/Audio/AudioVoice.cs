using static Engine.OpenAL;

namespace Engine;

/// <summary>The OpenAL source that mirrors one <see cref="AudioSource"/>.</summary>
sealed unsafe class AudioVoice
{
    readonly uint _id = New(alGenSources), _filter, _slot;
    int _playbackId;
    bool _started, _paused, _wasUnheard;

    public AudioVoice(uint filter, uint slot)
    {
        _filter = filter;
        _slot = slot;
        alSourcef(_id, ConeInnerAngle, 120);
        // A source radius widens a sound near the head, so that it doesn't jump from ear to ear.
        alSourcef(_id, SourceRadius, 0.2f);
    }

    /// <summary>The attached OpenAL buffer, or 0. A buffer can't be deleted while it is attached.</summary>
    public uint AttachedBuffer { get; private set; }

    /// <summary>
    /// OpenAL stops all sources when the output is lost. The next <see cref="Sync"/> starts this one again where the sound is by now.
    /// </summary>
    public void RestartIfStopped()
    {
        int state;
        alGetSourcei(_id, SourceState, &state);
        if (state != Playing) _playbackId = -1;
    }

    public void Sync(AudioSource? source, Vector3 listener, AudioDevice device)
    {
        if (source?.PlaybackId != _playbackId)
        {
            if (_started)
            {
                alSourceStop(_id);
                Attach(0);
            }
            _started = _paused = false;
            _playbackId = source?.PlaybackId ?? 0;
            _wasUnheard = source?.Time > 0;
        }
        // A clip that ended by itself is not stopped: the device may lag slightly behind the game.
        if (source == null || !source.IsPlaying && !source.IsPaused) return;

        if (_started) ApplyGainAndPose(source, listener);
        else if (source.IsPlaying && device.BufferOf(source.Clip!) is var buffer and not 0) Start(source, buffer, listener);

        if (!_started || source.IsPaused == _paused) return;
        _paused = source.IsPaused;
        if (_paused) alSourcePause(_id);
        else alSourcePlay(_id);
    }

    void Start(AudioSource source, uint buffer, Vector3 listener)
    {
        _started = true;
        Attach(buffer);
        alSourcei(_id, Looping, source.Loop ? 1 : 0);
        alSourcei(_id, SourceSpatialize, source.Spatialize ? 1 : 0);
        alSourcei(_id, DirectChannels, source.Spatialize ? 0 : RemixUnmatched);
        alSource3i(_id, AuxiliarySendFilter, source.Spatialize ? (int)_slot : 0, 0, 0);
        alSourcei(_id, DirectFilter, 0);
        alSourcef(_id, ConeOuterGain, source.RollOff?.RearGain ?? 1);
        ApplyGainAndPose(source, listener);
        // Without an output, the sound went on silently. It joins in where it is by now.
        if (_wasUnheard) alSourcef(_id, SecondsOffset, source.Time);
        alSourcePlay(_id);
    }

    void Attach(uint buffer)
    {
        AttachedBuffer = buffer;
        alSourcei(_id, OpenAL.Buffer, (int)buffer);
    }

    void ApplyGainAndPose(AudioSource source, Vector3 listener)
    {
        var gain = source.Volume * (source.Group?.Gain ?? 1);
        if (source.RollOff == null)
        {
            alSourcef(_id, OpenAL.Gain, gain);
            return;
        }
        // The source gain and the direct-path filter each apply the square root of the attenuation. So the reverb falls off more
        // slowly than the direct sound, which also loses treble.
        var position = source.Pose.Position;
        var sqrtGain = MathF.Sqrt(source.RollOff.Gain(Vector3.Distance(position, listener)));
        alSourcef(_id, OpenAL.Gain, gain * sqrtGain);
        alFilterf(_filter, LowPassGain, sqrtGain);
        alFilterf(_filter, LowPassHighGain, 0.4f + 0.6f * sqrtGain);
        alSourcei(_id, DirectFilter, (int)_filter);
        if (!source.Spatialize) return;

        alSource3f(_id, Position, position.X, position.Y, -position.Z);
        var forward = source.RollOff.RearGain < 1 ? source.Pose.Forward : Vector3.Zero;
        alSource3f(_id, Direction, forward.X, forward.Y, -forward.Z);
    }
}
