namespace Game;

/// <summary>
/// Follows a sounding voice through its lip-sync data: writes the vowels to the animator's lip parameters, and blends the emotion markers
/// for the face to read.
/// </summary>
[Runs(Order = StepOrder.LipMotion)]
public sealed class LipMotionPlayer : Component
{
    const string Vowels = "aiueo";

    /// <summary>Weight per second. Emotions are rate-limited so that a voice that is cut off does not snap the face.</summary>
    const float VowelSpeed = 14, EmotionSpeed = 5;

    /// <summary>A feeling outlasts the words: when a voice has ended, its emotion fades this slowly.</summary>
    const float AfterglowSpeed = 0.8f;

    /// <summary>The fraction of a syllable after which the mouth starts to close, so that repeated vowels stay apart.</summary>
    const float OpenFraction = 0.7f;

    public Animator? _Animator;

    readonly float[] _vowelWeights = new float[Vowels.Length];
    readonly List<(string Name, float Weight)> _emotions = [];
    LipSyncData? _data;
    AudioSource? _source;
    AudioClip? _clip;
    bool _wasCut;

    /// <summary>Sources are pooled, so the voice is over once its source holds another clip.</summary>
    public bool IsPlaying => _source != null && _source.Clip == _clip && (_source.IsPlaying || _source.IsPaused);

    public void Play(LipSyncData data, AudioSource source)
    {
        _data = data;
        _source = source;
        _clip = source.Clip;
        _wasCut = false;
        foreach (var marker in data.Emotions)
            if (!_emotions.Exists(known => known.Name == marker.Emotion)) _emotions.Add((marker.Emotion, 0));
    }

    /// <summary>Stops the lips and cuts the voice.</summary>
    public void StopWithAudio()
    {
        if (!IsPlaying) return;
        if (SoundManager.IsExists) SoundManager.Instance.Stop(_source!);
        else _source!.Stop();
        _source = null;
        _wasCut = true;
    }

    /// <summary>How strongly the face shows an emotion now, from 0 to 1.</summary>
    public float GetEmotionWeight(string emotion)
    {
        foreach (var (name, weight) in _emotions)
            if (name == emotion) return weight;
        return 0;
    }

    protected override void Step()
    {
        if (!IsPlaying) _source = null;
        StepVowels();
        var speed = _source != null || _wasCut ? EmotionSpeed : AfterglowSpeed;
        for (var i = 0; i < _emotions.Count; i++)
        {
            var (name, weight) = _emotions[i];
            var target = _source != null ? _data!.EmotionWeightAt(name, _source.Time, _clip!.Length) : 0;
            _emotions[i] = (name, Maths.MoveTowards(weight, target, speed * Clock.Delta));
        }
    }

    void StepVowels()
    {
        if (_Animator.Alive() is not { } animator) return;
        var spoken = SpokenVowel();
        if (_source != null) animator.SetLayerWeight(animator.LayerIndex(RandomLipSync.LayerName), 1);
        for (var i = 0; i < Vowels.Length; i++)
        {
            if (_vowelWeights[i] == 0 && Vowels[i] != spoken) continue;
            _vowelWeights[i] = Maths.MoveTowards(_vowelWeights[i], Vowels[i] == spoken ? 1 : 0, VowelSpeed * Clock.Delta);
            animator.SetFloat(RandomLipSync.ParamsLipWeightHash[i], _vowelWeights[i]);
        }
    }

    char? SpokenVowel()
    {
        if (_source == null) return null;
        foreach (var shape in _data!.Shapes)
            if (_source.Time >= shape.Time && _source.Time < shape.Time + shape.Length * OpenFraction) return shape.Vowel;
        return null;
    }
}
