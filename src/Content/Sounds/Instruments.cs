namespace Content;

/// <summary>The synthesisers that sound recipes can use, by name.</summary>
static class Instruments
{
    const int Rate = Note.Rate;

    public delegate void Synth(Note note, float[] into);

    public static readonly Dictionary<string, Synth> All = new()
    {
        ["string"] = (n, output) => Plucked(n, output, brightness: 0.45f),
        ["wire"] = (n, output) => Plucked(n, output, brightness: 0.9f),
        ["wood"] = (n, output) => Modal(n, output, 0.004f, (1, 1, 1), (3.93f, 0.3f, 0.3f), (9.2f, 0.1f, 0.12f)),
        ["bowl"] = (n, output) =>
            Modal(n, output, 0.012f, (1, 1, 1), (1.0028f, 0.7f, 0.9f), (2.71f, 0.4f, 0.6f), (2.718f, 0.3f, 0.5f), (5.15f, 0.12f, 0.25f)),
        ["glass"] = (n, output) => Modal(n, output, 0.006f, (1, 1, 1), (1.004f, 0.5f, 0.9f), (2.32f, 0.25f, 0.4f), (4.25f, 0.08f, 0.2f)),
        ["drum"] = Drum,
        ["flute"] = Flute,
        ["hum"] = Hum,
        ["air"] = Air,
        ["fire"] = Fire,
        ["stone"] = Stone,
        ["spark"] = Spark,
    };

    /// <summary>Plucked string (Karplus-Strong), fine-tuned with an all-pass filter.</summary>
    static void Plucked(Note note, float[] output, float brightness)
    {
        var hz = note.Hz(0);
        var period = Rate / hz - 0.5f;
        var delayLine = new float[(int)(period - 0.1f)];
        var fraction = period - delayLine.Length;
        var tuning = (1 - fraction) / (1 + fraction);
        var decay = MathF.Pow(10, -3 / (hz * note.Seconds));

        StateVariableFilter pick = default;
        for (var i = 0; i < delayLine.Length; i++) delayLine[i] = pick.Process(note.Noise(i), hz * (2 + 14 * brightness)).Low;
        var mean = delayLine.Average();
        for (var i = 0; i < delayLine.Length; i++) delayLine[i] -= mean;

        float previous = 0, previousLowPassed = 0, allPassed = 0;
        for (var i = 0; i < output.Length; i++)
        {
            ref var cell = ref delayLine[i % delayLine.Length];
            output[i] = cell;
            var lowPassed = (cell + previous) / 2 * decay;
            previous = cell;
            allPassed = tuning * (lowPassed - allPassed) + previousLowPassed;
            previousLowPassed = lowPassed;
            cell = allPassed;
        }
        Fade(output, 0.0015f, 0.05f);
    }

    /// <summary>Modal synthesis: a sum of decaying sines, each with frequency, gain and decay time relative to the fundamental.</summary>
    static void Modal(Note note, float[] output, float attack, params ReadOnlySpan<(float Ratio, float Gain, float Lasting)> modes)
    {
        foreach (var (ratio, gain, decayScale) in modes)
        {
            var phase = Math.Tau * note.Hz(0) * ratio / Rate;
            if (phase > 2.5) continue;
            var decay = Math.Pow(10, -3 / (note.Seconds * decayScale * Rate));
            double a = 2 * Math.Cos(phase) * decay, b = decay * decay, y1 = 0, y2 = -gain * Math.Sin(phase) / decay;
            for (var i = 0; i < output.Length; i++)
            {
                var y = a * y1 - b * y2;
                y2 = y1;
                y1 = y;
                output[i] += (float)y;
            }
        }
        Fade(output, attack, 0.03f);
    }

    static void Drum(Note note, float[] output)
    {
        StateVariableFilter skin = default;
        double phase = 0;
        for (var i = 0; i < output.Length; i++)
        {
            var time = i / (float)Rate;
            phase += note.Hz(i) * (1 + 1.3f * MathF.Exp(-time * 45)) / Rate;
            var slap = skin.Process(note.Noise(i), 900).Low * MathF.Exp(-time * 90);
            output[i] = MathF.Sin((float)(phase % 1) * MathF.Tau) * MathF.Exp(-6.9f * time / note.Seconds) + slap * 0.7f;
        }
        Fade(output, 0.002f, 0.03f);
    }

    static void Flute(Note note, float[] output)
    {
        StateVariableFilter breath = default;
        double phase = 0;
        for (var i = 0; i < output.Length; i++)
        {
            var time = i / (float)Rate;
            var hz = note.Hz(i);
            phase += hz * (1 + 0.006f * MathF.Min(time * 2, 1) * MathF.Sin(time * 31)) / Rate;
            var angle = (float)(phase % 1) * MathF.Tau;
            var tone = MathF.Sin(angle) + 0.22f * MathF.Sin(2 * angle) + 0.1f * MathF.Sin(3 * angle);
            var air = breath.Process(note.Noise(i), hz * 1.02f, 6).Band;
            var envelope = note.Envelope(i, attack: Math.Min(0.07f, note.Seconds * 0.3f), release: Math.Min(0.2f, note.Seconds * 0.5f));
            output[i] = (tone * 0.8f + air * 1.6f) * envelope;
        }
    }

    /// <summary>Drone: six harmonics with slowly drifting amplitudes.</summary>
    static void Hum(Note note, float[] output)
    {
        for (var k = 1; k <= 6; k++)
        {
            double phase = 0;
            var fixedHz = note.SnapToLoop(note.FromHz * k);
            for (var i = 0; i < output.Length; i++)
            {
                phase += (note.IsSeamless ? fixedHz : note.Hz(i) * k) / Rate;
                var amplitude = 0.25f + 0.75f * note.SmoothNoise(i, 1.5f, (uint)k);
                output[i] += MathF.Sin((float)(phase % 1) * MathF.Tau) * amplitude / (k * MathF.Sqrt(k));
            }
        }
        ApplyEnvelope(note, output, 0.25f, 0.35f);
    }

    /// <summary>Wind: band-passed noise around the note's pitch.</summary>
    static void Air(Note note, float[] output)
    {
        StateVariableFilter wide = default, narrow = default;
        for (var i = 0; i < output.Length; i++)
        {
            var hz = note.Hz(i) * (0.8f + 0.4f * note.SmoothNoise(i, 1.3f));
            var gust = 0.45f + 0.55f * note.SmoothNoise(i, 0.9f, 1);
            var noise = note.Noise(i);
            output[i] = (wide.Process(noise, hz, 0.9f).Band + 0.6f * narrow.Process(noise, hz * 1.5f, 5).Band) * gust;
        }
        ApplyEnvelope(note, output, 0.12f, 0.6f);
    }

    /// <summary>Fire: flickering low-passed noise with random crackles.</summary>
    static void Fire(Note note, float[] output)
    {
        StateVariableFilter roar = default, crack = default;
        var spark = 0f;
        for (var i = 0; i < output.Length; i++)
        {
            var flicker = 0.35f + 0.65f * note.SmoothNoise(i, 11);
            var roll = note.Hash01((uint)(i % note.Length), 7);
            if (roll < 28f / Rate) spark = 0.4f + roll * Rate / 28;
            spark *= 0.9975f;
            var noise = note.Noise(i);
            output[i] = roar.Process(noise, note.Hz(i) * 2, 0.8f).Low * flicker * 1.6f
                + crack.Process(noise * spark, 1400 + 1600 * note.SmoothNoise(i, 23, 1), 1.5f).Band * 0.5f;
        }
        ApplyEnvelope(note, output, 0.08f, 0.55f);
    }

    /// <summary>Rubble: low-passed noise with random resonant knocks.</summary>
    static void Stone(Note note, float[] output)
    {
        StateVariableFilter rumble = default;
        float y1 = 0, y2 = 0, a = 0;
        const float Decay = 0.9972f;
        for (var i = 0; i < output.Length; i++)
        {
            var roll = note.Hash01((uint)(i % note.Length), 5);
            var hit = 0f;
            if (roll < 22f / Rate)
            {
                hit = 0.15f + 0.35f * roll * Rate / 22;
                a = 2 * Decay * MathF.Cos(MathF.Tau * note.Hz(i) * (2 + 3 * note.Hash01((uint)(i % note.Length), 6)) / Rate);
            }
            var y = a * y1 - Decay * Decay * y2 + hit;
            y2 = y1;
            y1 = y;
            output[i] = rumble.Process(note.Noise(i), note.Hz(i) * 1.2f, 1).Low * (0.8f + 1.6f * note.SmoothNoise(i, 9)) + y * 0.12f;
        }
        ApplyEnvelope(note, output, 0.02f, 0.6f);
    }

    /// <summary>Electricity: a sawtooth buzz and hiss, gated at random.</summary>
    static void Spark(Note note, float[] output)
    {
        StateVariableFilter lowPassed = default, hiss = default;
        double phase = 0;
        var gate = 0f;
        for (var i = 0; i < output.Length; i++)
        {
            phase += note.Hz(i) / Rate;
            var saw = (float)(phase % 1) * 2 - 1;
            gate += ((note.SmoothNoise(i, 45) > 0.45f ? 1 : 0.1f) - gate) * 0.01f;
            output[i] = (lowPassed.Process(saw, 2200).Low * 0.5f + hiss.Process(note.Noise(i), 3200, 1.2f).Band * 0.35f) * gate;
        }
        ApplyEnvelope(note, output, 0.02f, 0.4f);
    }

    /// <summary>Applies an envelope whose attack and release are fractions of the note's length.</summary>
    static void ApplyEnvelope(Note note, float[] output, float attack, float release)
    {
        if (note.IsSeamless) return;
        for (var i = 0; i < output.Length; i++) output[i] *= note.Envelope(i, note.Seconds * attack, note.Seconds * release);
    }

    static void Fade(float[] samples, float attack, float release)
    {
        int rise = (int)(attack * Rate), fall = Math.Min((int)(release * Rate), samples.Length);
        for (var i = 0; i < Math.Min(rise, samples.Length); i++) samples[i] *= i / (float)rise;
        for (var i = 0; i < fall; i++) samples[^(i + 1)] *= i / (float)fall;
    }
}
