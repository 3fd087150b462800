/*
 * Turns the syllables of a score's voice lines into samples. SoundRecipe looks a voice up in All
 * by the first word of a line, hands Say all syllables of that voice in one call, and uses VowelOf
 * separately for the lip shapes. Say drives three formant filters with a pulse train and breath,
 * and a fourth with the consonant's noise. Pitch, phase, formants and filter states carry over
 * between syllables, so the list must be non-empty and in playing order.
 */
using static Engine.Maths;

namespace Content;

/// <summary>Formant synthesiser that speaks the syllables of an invented language.</summary>
/// <param name="Pitch">In Hz.</param>
/// <param name="FormantScale">Multiplies the formant frequencies; higher values sound like a smaller speaker.</param>
/// <param name="Breath">The amount of breath noise.</param>
sealed record SpeechSynth(float Pitch, float FormantScale, float Breath)
{
    public static readonly Dictionary<string, SpeechSynth> All = new()
    {
        ["nuri"] = new(285, 1.08f, 0.25f),
        ["sabi"] = new(178, 0.96f, 0.35f),
        ["girl"] = new(285, 1.08f, 0.25f),
        ["man"] = new(140, 0.88f, 0.2f),
        ["giant"] = new(72, 0.62f, 0.5f),
        ["toy"] = new(430, 1.35f, 0.15f),
    };

    /// <summary>The first three formants of each vowel, in Hz.</summary>
    static readonly Dictionary<char, float[]> VowelFormants = new()
    {
        ['a'] = [820, 1350, 2900],
        ['i'] = [330, 2500, 3300],
        ['u'] = [370, 1250, 2600],
        ['e'] = [520, 2050, 2900],
        ['o'] = [500, 920, 2700],
    };

    static readonly float[] FormantGains = [1, 0.5f, 0.22f];

    const int Rate = Note.Rate;

    /// <summary>
    /// The last vowel decides, so "kai" gives 'i' and a trailing '?' or '!' is skipped; a syllable
    /// without a vowel, such as "n", counts as 'u'.
    /// </summary>
    public static char VowelOf(string syllable) => syllable.LastOrDefault(VowelFormants.ContainsKey, 'u');

    /// <summary>Mixes the syllables into the buffer. Japanese intonation is even; English is lower, with alternating stress.</summary>
    public void Say(IReadOnlyList<(string Text, float Start, float Length)> syllables, Prosody prosody, bool english, uint seed,
        float[] output)
    {
        var random = new Note(1, 1, 1, false, seed);
        // Cloned because the loop below moves these values from vowel to vowel, which would
        // otherwise overwrite the shared table.
        var formants = (float[])VowelFormants[VowelOf(syllables[0].Text)].Clone();
        var formantFilters = new StateVariableFilter[FormantGains.Length];
        StateVariableFilter hiss = default;
        double phase = 0;
        var pitch = 0f;
        for (var s = 0; s < syllables.Count; s++)
        {
            var (text, start, length) = syllables[s];
            var vowel = VowelFormants[VowelOf(text)];
            var (closureSeconds, noise, noiseHz) = Consonant(text[0]);
            // A gap of more than 10 ms before the next syllable also ends a phrase, which makes
            // the pitch fall and the voice fade out.
            var endsPhrase = s == syllables.Count - 1 || syllables[s + 1].Start > start + length + 0.01f;
            var isQuestion = text.EndsWith('?');
            var isExclamation = text.EndsWith('!');
            var stress = 1 + prosody.Melody * (english ? (s % 2 == 0 ? 1.4f : -1.7f) : random.Hash01((uint)s, 1) * 2 - 1);
            // With four syllables the factors on Fall are 0.45, 0.2, -0.05 and -0.3, so a positive
            // Fall lowers the pitch along the whole list.
            var contour = 1 + prosody.Fall * (0.45f - (float)s / syllables.Count);
            var targetPitch = Pitch * prosody.Pitch * (english ? 0.9f : 1) * stress * contour * (isExclamation ? 1.22f : 1);
            if (pitch == 0) pitch = targetPitch;

            // Cuts off what would run past the buffer; speech does not wrap round.
            int from = (int)(start * Rate), count = Math.Min((int)(length * Rate), output.Length - from);
            for (var i = 0; i < count; i++)
            {
                var time = i / (float)Rate;
                var progress = i / (float)count;
                var bend = isQuestion ? 1 + 0.35f * progress : endsPhrase ? 1 - 0.12f * progress : 1;
                pitch += (targetPitch * bend - pitch) * 0.0012f;
                phase += pitch * (1 + prosody.Vibrato * MathF.Sin((start + time) * 34)) / Rate;

                // The pulse peaks once per cycle; 0.11 is about its mean, so subtracting it leaves
                // little constant offset.
                var glottalPulse = MathF.Exp(14 * (MathF.Cos((float)(phase % 1) * MathF.Tau) - 1)) - 0.11f;
                var air = random.Hash01((uint)(from + i), 2) * 2 - 1;
                var release = endsPhrase
                    ? SmoothStep((length - time) / (length * 0.6f))
                    : SmoothStep((length - time) / 0.03f) * 0.45f + 0.55f;
                var open = SmoothStep((time - closureSeconds) / 0.035f) * release;
                if (s == 0) open *= SmoothStep(time / 0.03f);
                // Consonants with a closure but no noise, such as 'm', keep humming at 0.3 while
                // the vowel is shut.
                if (noise == 0 && closureSeconds > 0) open = MathF.Max(open, 0.3f * SmoothStep(time / 0.02f));

                var voice = 0f;
                for (var f = 0; f < formantFilters.Length; f++)
                {
                    formants[f] += (vowel[f] - formants[f]) * 0.0009f;
                    var excitation = (glottalPulse + air * Breath * prosody.Breath * 0.12f) * open;
                    voice += formantFilters[f].Process(excitation, formants[f] * FormantScale, q: 7).Band * FormantGains[f];
                }
                // The hum's floor of 0.3 overrides the release, so the end of a phrase needs this
                // fade to reach silence.
                if (endsPhrase) voice *= SmoothStep((length - time) / 0.03f);
                // For 'k' the noise is full from 6 to 30 ms and gone at 60 ms, overlapping the
                // vowel that opens from 30 ms.
                var burst = noise * SmoothStep(time / 0.006f) * SmoothStep((closureSeconds + 0.03f - time) / 0.03f);
                var consonant = hiss.Process(air * burst, noiseHz * FormantScale, q: 1.5f).Band * 0.3f;
                output[from + i] += voice * (isExclamation ? 1.3f : 1) + consonant;
            }
        }
    }

    /// <summary>A consonant's closure time in seconds, and the level and frequency of its noise burst.</summary>
    static (float Closed, float Noise, float Hz) Consonant(char sound) => sound switch
    {
        'k' or 'g' => (0.03f, 0.5f, 1900),
        't' or 'd' => (0.03f, 0.4f, 3600),
        'p' or 'b' => (0.03f, 0.4f, 900),
        's' or 'z' => (0.07f, 0.5f, 5200),
        'h' or 'f' => (0.05f, 0.3f, 1500),
        'm' or 'n' or 'r' or 'w' or 'y' => (0.04f, 0, 1000),
        _ => (0, 0, 1000),
    };
}
