using System.Globalization;

namespace Content;

/// <summary>
/// A sound as it is written down, one line for each instrument:
/// <code>string 0.12~0.8 -6: D4 A4+D5 . G4>A4 - -</code>
/// The step in seconds, how long a note rings on if that is not one step, and the loudness in decibels. Then, step by step,
/// notes, chords, slides, rests and dashes that hold the note before. Bars are for the eye. Speakers say syllables instead.
/// </summary>
public sealed class Recipe
{
    /// <summary>The game's pentatonic scale, in semitones above C. Its notes never clash, whatever plays together.</summary>
    static readonly Dictionary<char, int> Scale = new() { ['D'] = 2, ['E'] = 4, ['G'] = 7, ['A'] = 9, ['B'] = 11 };

    const int Rate = AudioClip.Rate;

    readonly record struct Stroke(string By, float From, float To, string Text, float Start, float Length, float Gain, float Side);

    readonly List<Stroke> _strokes = [];
    readonly bool _loop, _wide;
    readonly uint _seed;

    public Recipe(string name, string[] lines, bool loop, bool wide)
    {
        _loop = loop;
        _wide = wide;
        foreach (var letter in name) _seed = _seed * 31 + letter;
        var parts = Joined(lines);
        for (var i = 0; i < parts.Count; i++)
        {
            try
            {
                Read(parts[i], side: i == 0 ? 0 : i % 2 == 0 ? 0.45f : -0.45f);
            }
            catch (Exception error) when (error is FormatException or KeyNotFoundException or IndexOutOfRangeException)
            {
                throw new InvalidDataException($"{name}: \"{parts[i]}\" can't be played: {error.Message}", error);
            }
        }
        if (_strokes.Count == 0) throw new InvalidDataException($"{name} has nothing to play.");
        if (!loop) Length = _strokes.Max(s => s.Start + s.Length) + (wide ? 0.8f : 0);
    }

    /// <summary>In seconds.</summary>
    public float Length { get; private set; }

    /// <summary>The lip-sync shapes of the spoken syllables.</summary>
    public IEnumerable<LipSyncData.Shape> Mouth => _strokes.Where(s => Speaker.All.ContainsKey(s.By))
        .Select(s => new LipSyncData.Shape(s.Start, s.Length, Speaker.VowelOf(s.Text)));

    /// <summary>A line without a colon continues the previous one.</summary>
    static List<string> Joined(string[] lines)
    {
        var joined = new List<string>();
        foreach (var line in lines)
        {
            if (joined.Count > 0 && !line.Contains(':')) joined[^1] += $" {line}";
            else joined.Add(line);
        }
        return joined;
    }

    void Read(string line, float side)
    {
        var colon = line.IndexOf(':');
        if (colon < 0) throw new FormatException("the colon is missing.");
        var head = line[..colon].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var times = head[1].Split('~');
        float step = Number(times[0]), ring = times.Length > 1 ? Number(times[1]) : step;
        var gain = MathF.Pow(10, (head.Length > 2 ? Number(head[2]) : 0) / 20);
        var speaks = Speaker.All.ContainsKey(head[0]);
        if (!speaks && !Instruments.All.ContainsKey(head[0])) throw new FormatException($"there is no {head[0]}.");

        var at = 0f;
        var held = 0;
        foreach (var cell in line[(colon + 1)..].Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries))
        {
            if (cell == "-")
                for (var i = 1; i <= held; i++) _strokes[^i] = _strokes[^i] with { Length = _strokes[^i].Length + step };
            else if (cell == ".") held = 0;
            else
            {
                var tones = speaks ? [cell] : cell.Split('+');
                held = tones.Length;
                for (var i = 0; i < tones.Length; i++)
                {
                    var ends = speaks ? ["D4"] : tones[i].Split('>');
                    // Chords are strummed: each note starts slightly after the previous one.
                    _strokes.Add(new Stroke(head[0], Hz(ends[0]), Hz(ends[^1]), cell, at + i * 0.022f, ring, gain, side));
                }
            }
            at += step;
        }
        if (_loop) Length = MathF.Max(Length, at);
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static float Hz(string note)
    {
        if (!Scale.TryGetValue(note[0], out var tone)) throw new FormatException($"{note} is not in the game's scale of D, E, G, A and B.");
        return 440 * MathF.Pow(2, (tone - 9) / 12f + int.Parse(note[1..], CultureInfo.InvariantCulture) - 4);
    }

    /// <summary>Synthesises the sound, normalised to a loudness in decibels. Stereo sounds are interleaved and get reverb.</summary>
    public float[] Render(float loudness, bool english = false)
    {
        var count = (int)(Length * Rate);
        float[] left = new float[count], right = _wide ? new float[count] : left;
        var known = new Dictionary<(string, float, float, float), float[]>();
        foreach (var stroke in _strokes)
        {
            if (Speaker.All.ContainsKey(stroke.By)) continue;
            var key = (stroke.By, stroke.From, stroke.To, stroke.Length);
            if (!known.TryGetValue(key, out var samples)) known.Add(key, samples = Play(stroke));
            Mix(stroke, samples, left, right);
        }
        foreach (var speech in _strokes.Where(s => Speaker.All.ContainsKey(s.By)).GroupBy(s => s.By))
            Speaker.All[speech.Key].Say([.. speech.Select(s => (s.Text, s.Start, s.Length))], english, _seed, left);
        if (_wide) Hall.Add(left, right, 0.35f, _loop);

        var gain = MathF.Pow(10, loudness / 20) / Loudness(left, right);
        Limit(left, gain);
        if (_wide) Limit(right, gain);
        if (!_wide) return left;
        var both = new float[count * 2];
        for (var i = 0; i < count; i++)
        {
            both[i * 2] = left[i];
            both[i * 2 + 1] = right[i];
        }
        return both;
    }

    /// <summary>Synthesises one note at a fixed reference loudness.</summary>
    float[] Play(Stroke stroke)
    {
        // A note that fills the whole loop is seamless. It is rendered twice and the first pass dropped, so that its filters have
        // settled.
        var endless = _loop && stroke.Length >= Length - 0.001f && stroke.Start == 0;
        var note = new Note(stroke.From, stroke.To, endless ? Length : stroke.Length, endless, _seed);
        var samples = new float[note.Length * (endless ? 2 : 1)];
        Instruments.All[stroke.By](note, samples);
        if (endless) samples = samples[note.Length..];
        var gain = 0.1f / Loudness(samples, samples);
        for (var i = 0; i < samples.Length; i++) samples[i] *= gain;
        return samples;
    }

    void Mix(Stroke stroke, float[] samples, float[] left, float[] right)
    {
        // Humanise: vary the velocity from note to note.
        var strength = stroke.Gain * (0.8f + 0.2f * MathF.Sin(stroke.Start * 77 + _seed % 97));
        float toLeft = strength, toRight = 0;
        if (_wide)
        {
            toLeft = strength * MathF.Sqrt((1 - stroke.Side) / 2);
            toRight = strength * MathF.Sqrt((1 + stroke.Side) / 2);
        }
        var at = (int)(stroke.Start * Rate);
        foreach (var sample in samples)
        {
            if (at == left.Length)
            {
                if (!_loop) break;
                at = 0;
            }
            left[at] += sample * toLeft;
            if (_wide) right[at] += sample * toRight;
            at++;
        }
    }

    /// <summary>Applies the gain and soft-clips the peaks.</summary>
    static void Limit(float[] samples, float gain)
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
        Filter ear = default;
        var parts = new float[left.Length / Window + 1];
        for (var i = 0; i < left.Length; i++)
        {
            // Weight bass less, as the ear does.
            var value = (left[i] + right[i]) / 2;
            var heard = ear.Split(value, 180, 0.6f).High;
            parts[i / Window] += (0.8f * heard * heard + 0.2f * value * value) / Window;
        }
        var loudest = MathF.Max(parts.Max(), 1e-12f);
        return MathF.Sqrt(parts.Where(p => p >= loudest / 10).DefaultIfEmpty(loudest).Average());
    }
}
