using System.Globalization;

namespace Content;

/// <summary>
/// The score of a synthesised sound, with one track per line: "instrument step[~sustain] [decibels]: cells", as in
/// <code>string 0.12~0.8 -6: D4 A4+D5 . G4>A4 - -</code>
/// Step and sustain are in seconds; a note lasts one step unless a sustain is given. Each cell takes one step and is a note (D4),
/// a chord (A4+D5), a glide (G4>A4), a rest (.) or a tie (-). Bar lines (|) are ignored. The cells of a voice are syllables.
/// All tracks of a loop must be equally long.
/// </summary>
public sealed class SoundRecipe
{
    /// <summary>The game's pentatonic scale, in semitones above C. Its notes never clash, whatever plays together.</summary>
    static readonly Dictionary<char, int> Scale = new() { ['D'] = 2, ['E'] = 4, ['G'] = 7, ['A'] = 9, ['B'] = 11 };

    const int Rate = AudioClip.SampleRate;

    /// <summary>Allows for rounding errors in the sum of a track's steps.</summary>
    const float LoopToleranceSeconds = 0.001f;

    readonly record struct ScoreNote(
        string Instrument, float FromHz, float ToHz, string Text, float Start, float Length, float Gain, float Pan);

    readonly List<ScoreNote> _notes = [];
    readonly bool _loop, _stereo, _isMusic;
    readonly uint _seed;
    readonly Prosody _prosody;

    public SoundRecipe(string name, string[] lines, bool loop, bool stereo, Mood mood = Mood.Calm)
    {
        _prosody = Prosody.Of(mood);
        _loop = loop;
        _stereo = stereo;
        _isMusic = name.StartsWith("BGM_", StringComparison.Ordinal);
        foreach (var letter in name) _seed = _seed * 31 + letter;
        var parts = JoinContinuations(lines);
        for (var i = 0; i < parts.Count; i++)
        {
            try
            {
                ParseLine(parts[i], pan: i == 0 ? 0 : i % 2 == 0 ? 0.45f : -0.45f);
            }
            catch (Exception error) when (error is FormatException or KeyNotFoundException or IndexOutOfRangeException)
            {
                throw new InvalidDataException($"{name}: \"{parts[i]}\" can't be played: {error.Message}", error);
            }
        }
        if (_notes.Count == 0) throw new InvalidDataException($"{name} has nothing to play.");
        if (!loop) Length = _notes.Max(s => s.Start + s.Length) + (stereo ? 0.8f : 0);
    }

    /// <summary>In seconds.</summary>
    public float Length { get; private set; }

    /// <summary>The lip-sync shapes of the spoken syllables.</summary>
    public IEnumerable<LipSyncData.Shape> LipShapes => _notes.Where(s => SpeechSynth.All.ContainsKey(s.Instrument))
        .Select(s => new LipSyncData.Shape(s.Start, s.Length, SpeechSynth.VowelOf(s.Text)));

    /// <summary>A line without a colon continues the previous one.</summary>
    static List<string> JoinContinuations(string[] lines)
    {
        var joined = new List<string>();
        foreach (var line in lines)
        {
            if (joined.Count > 0 && !line.Contains(':')) joined[^1] += $" {line}";
            else joined.Add(line);
        }
        return joined;
    }

    void ParseLine(string line, float pan)
    {
        var colon = line.IndexOf(':');
        if (colon < 0) throw new FormatException("the colon is missing.");
        var head = line[..colon].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var times = head[1].Split('~');
        float step = Number(times[0]), sustain = times.Length > 1 ? Number(times[1]) : step;
        var gain = MathF.Pow(10, (head.Length > 2 ? Number(head[2]) : 0) / 20);
        var speaks = SpeechSynth.All.ContainsKey(head[0]);
        if (!speaks && !Instruments.All.ContainsKey(head[0]))
            throw new FormatException($"there is no instrument or voice called {head[0]}.");

        var position = 0f;
        var held = 0;
        foreach (var cell in line[(colon + 1)..].Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries))
        {
            if (speaks && !_loop) step = sustain = SyllableLength(Number(times[0]), position);
            if (cell == "-")
                for (var i = 1; i <= held; i++) _notes[^i] = _notes[^i] with { Length = _notes[^i].Length + step };
            else if (cell == ".") held = 0;
            else
            {
                var tones = speaks ? [cell] : cell.Split('+');
                held = tones.Length;
                for (var i = 0; i < tones.Length; i++)
                {
                    var ends = speaks ? ["D4"] : tones[i].Split('>');
                    // Chords are strummed: each note starts slightly after the previous one.
                    var note = new ScoreNote(head[0], Hz(ends[0]), Hz(ends[^1]), cell, position + i * 0.022f, sustain, gain, pan);
                    _notes.Add(_isMusic && sustain != step ? Humanised(note) : note);
                }
            }
            position += step;
        }
        if (!_loop) return;

        // A drone that is shorter than its loop would not be seamless, and would fade out and in at every repeat.
        if (Length > 0 && MathF.Abs(position - Length) > LoopToleranceSeconds)
            throw new FormatException($"it lasts {position:0.###} s, but the loop's earlier tracks last {Length:0.###} s.");
        Length = MathF.Max(Length, position);
    }

    /// <summary>A plucked or struck note of music comes up to 18 ms late, and up to 3 dB weaker.</summary>
    ScoreNote Humanised(ScoreNote note) => note with
    {
        Start = note.Start + 0.009f * (1 + MathF.Sin(_notes.Count * 12.9898f + _seed % 89)),
        Gain = note.Gain * (0.85f + 0.15f * MathF.Sin(_notes.Count * 78.233f)),
    };

    /// <summary>Speech has an uneven beat: each syllable is up to a fifth longer or shorter than the step.</summary>
    float SyllableLength(float step, float position) => step * _prosody.SyllableLength * (1 + 0.2f * MathF.Sin(position * 61 + _seed % 89));

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static float Hz(string note)
    {
        if (!Scale.TryGetValue(note[0], out var tone)) throw new FormatException($"{note} is not in the game's scale of D, E, G, A and B.");
        return 440 * MathF.Pow(2, (tone - 9) / 12f + int.Parse(note[1..], CultureInfo.InvariantCulture) - 4);
    }

    /// <summary>
    /// Synthesises the sound, normalised to a loudness in decibels (for music in LUFS). Stereo sounds are interleaved and get reverb.
    /// </summary>
    public float[] Render(float loudness, bool english = false)
    {
        var count = (int)(Length * Rate);
        float[] left = new float[count], right = _stereo ? new float[count] : left;
        var cache = new Dictionary<(string, float, float, float), float[]>();
        foreach (var scoreNote in _notes)
        {
            if (SpeechSynth.All.ContainsKey(scoreNote.Instrument)) continue;
            var key = (scoreNote.Instrument, scoreNote.FromHz, scoreNote.ToHz, scoreNote.Length);
            if (!cache.TryGetValue(key, out var samples)) cache.Add(key, samples = Synthesise(scoreNote));
            Mix(scoreNote, samples, left, right);
        }
        foreach (var speech in _notes.Where(s => SpeechSynth.All.ContainsKey(s.Instrument)).GroupBy(s => s.Instrument))
            SpeechSynth.All[speech.Key].Say([.. speech.Select(s => (s.Text, s.Start, s.Length))], _prosody, english, _seed, left);
        if (_stereo) Reverb.Add(left, right, 0.35f, _loop);

        var gain = _isMusic
            ? MathF.Pow(10, (loudness - LoudnessMeter.Measure(left, right)) / 20)
            : MathF.Pow(10, loudness / 20) / Loudness(left, right);
        SoftClip(left, gain);
        if (_stereo) SoftClip(right, gain);
        if (!_stereo) return left;
        var interleaved = new float[count * 2];
        for (var i = 0; i < count; i++)
        {
            interleaved[i * 2] = left[i];
            interleaved[i * 2 + 1] = right[i];
        }
        return interleaved;
    }

    /// <summary>Synthesises one note at a fixed reference loudness.</summary>
    float[] Synthesise(ScoreNote scoreNote)
    {
        // A note that fills the whole loop is seamless. It is rendered twice and the first pass dropped,
        // so that its filters have settled.
        var seamless = _loop && scoreNote.Length >= Length - LoopToleranceSeconds && scoreNote.Start == 0;
        var note = new Note(scoreNote.FromHz, scoreNote.ToHz, seamless ? Length : scoreNote.Length, seamless, _seed);
        var samples = new float[note.Length * (seamless ? 2 : 1)];
        Instruments.All[scoreNote.Instrument](note, samples);
        if (seamless) samples = samples[note.Length..];
        var gain = 0.1f / Loudness(samples, samples);
        for (var i = 0; i < samples.Length; i++) samples[i] *= gain;
        return samples;
    }

    void Mix(ScoreNote scoreNote, float[] samples, float[] left, float[] right)
    {
        // Humanise: vary the velocity from note to note.
        var velocity = scoreNote.Gain * (0.8f + 0.2f * MathF.Sin(scoreNote.Start * 77 + _seed % 97));
        float toLeft = velocity, toRight = 0;
        if (_stereo)
        {
            toLeft = velocity * MathF.Sqrt((1 - scoreNote.Pan) / 2);
            toRight = velocity * MathF.Sqrt((1 + scoreNote.Pan) / 2);
        }
        var position = (int)(scoreNote.Start * Rate);
        foreach (var sample in samples)
        {
            if (position == left.Length)
            {
                if (!_loop) break;
                position = 0;
            }
            left[position] += sample * toLeft;
            if (_stereo) right[position] += sample * toRight;
            position++;
        }
    }

    /// <summary>Applies the gain and soft-clips the peaks.</summary>
    static void SoftClip(float[] samples, float gain)
    {
        for (var i = 0; i < samples.Length; i++)
        {
            var value = samples[i] * gain;
            var over = MathF.Abs(value) - 0.6f;
            samples[i] = over <= 0 ? value : MathF.Sign(value) * (0.6f + 0.38f * MathF.Tanh(over / 0.38f));
        }
    }

    /// <summary>Gated RMS loudness: the mean over 100 ms windows, ignoring those 10 dB or more below the loudest.</summary>
    static float Loudness(float[] left, float[] right)
    {
        const int Window = Rate / 10;
        StateVariableFilter highPass = default;
        var parts = new float[left.Length / Window + 1];
        for (var i = 0; i < left.Length; i++)
        {
            // Weight bass less, as the ear does.
            var value = (left[i] + right[i]) / 2;
            var weighted = highPass.Process(value, 180, 0.6f).High;
            parts[i / Window] += (0.8f * weighted * weighted + 0.2f * value * value) / Window;
        }
        var loudest = MathF.Max(parts.Max(), 1e-12f);
        return MathF.Sqrt(parts.Where(p => p >= loudest / 10).DefaultIfEmpty(loudest).Average());
    }
}
