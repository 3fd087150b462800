namespace Game;

public sealed partial class SoundManager
{
    /// <summary>Factors that are multiplied into a channel's requested volume.</summary>
    enum SubVolume { Pause, Ducking, Fade, EventFade }

    /// <summary>One playback channel: an audio source with its delay, fade and volume factors.</summary>
    sealed class Channel(int index)
    {
        public readonly AudioSource Source = new();
        readonly float[] _subVolumes = [1, 1, 1, 1];
        float _mainVolume, _delay, _fadeFrom, _fadeTo, _fadeTime, _elapsedTime;
        bool _isDelayedPlay, _isFadeOut;

        /// <summary>Valid until the next play.</summary>
        public Handle Handle { get; private set; } = new(index);
        public ResourceData? Resource { get; private set; }
        public Const.VoiceLanguage Language { get; private set; }
        public SoundSourceTemplate? Template { get; private set; }

        public Const.SoundGroup Group => Resource?.SOData.Group ?? default;
        public Const.SoundFunctions Functions => Resource?.SOData.Functions ?? 0;

        public bool IsPlaying(bool includedDelayedPlay = true) =>
            Source.IsPlaying || Source.IsPaused || includedDelayedPlay && _isDelayedPlay;

        public void SetUp(ResourceData resource, Const.VoiceLanguage language, SoundSourceTemplate template)
        {
            Resource = resource;
            Language = language;
            Template = template;
            Source.Clip = resource.SOData.GetAudioClip(language);
            Array.Fill(_subVolumes, 1);
        }

        public void Play(float delay, float volume, float fadeInTime)
        {
            Stop();
            Handle = Handle with { Counter = Handle.Counter + 1 };
            _fadeFrom = 0;
            _fadeTo = volume;
            _fadeTime = fadeInTime;
            _mainVolume = fadeInTime > 0 ? 0 : volume;
            ApplyFinalVolume();
            _delay = delay;
            if (delay > 0) _isDelayedPlay = true;
            else Source.Play();
        }

        public void Stop()
        {
            Source.Stop();
            _isDelayedPlay = _isFadeOut = false;
            _elapsedTime = _fadeTime = 0;
        }

        public void Stop(float fadeTime)
        {
            if (fadeTime <= 0)
            {
                Stop();
                return;
            }
            _isFadeOut = true;
            _fadeFrom = _mainVolume;
            _fadeTo = 0;
            _fadeTime = fadeTime;
            _elapsedTime = 0;
        }

        public void Step()
        {
            if (_isFadeOut && !Source.IsPlaying) Stop();
            if (_isDelayedPlay)
            {
                if ((_delay -= Clock.Delta) > 0) return;
                _isDelayedPlay = false;
                Source.Play();
            }
            if (_fadeTime <= 0) return;

            _elapsedTime += Clock.Delta;
            _mainVolume = Maths.Lerp(_fadeFrom, _fadeTo, _elapsedTime / _fadeTime);
            ApplyFinalVolume();
            if (_elapsedTime < _fadeTime) return;
            if (_isFadeOut) Stop();
            _fadeTime = 0;
        }

        public void SetMainVolume(float volume)
        {
            // During a fade-in, retarget the fade.
            if (_fadeTime > 0 && !_isFadeOut) _fadeTo = volume;
            else _mainVolume = volume;
            ApplyFinalVolume();
        }

        public void SetSubVolume(SubVolume which, float volume)
        {
            _subVolumes[(int)which] = volume;
            ApplyFinalVolume();
        }

        /// <summary>Loops are muted but keep running, so that they stay in sync; one-shots are paused.</summary>
        public void SetPause(bool isPause)
        {
            if (Source.Loop) SetSubVolume(SubVolume.Pause, isPause ? 0 : 1);
            else if (isPause) Source.Pause();
            else Source.UnPause();
        }

        void ApplyFinalVolume()
        {
            Source.Volume = _mainVolume;
            foreach (var factor in _subVolumes) Source.Volume *= factor;
        }
    }
}
