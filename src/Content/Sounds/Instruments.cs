namespace Content;

/// <summary>The synthesisers that sound recipes can use, by name.</summary>
static class Instruments
{
    const int Rate = Note.Rate;

    public delegate void Player(Note note, float[] into);

    public static readonly Dictionary<string, Player> All = new()
    {
        ["string"] = (n, into) => String(n, into, brightness: 0.45f),
        ["wire"] = (n, into) => String(n, into, brightness: 0.9f),
        ["wood"] = (n, into) => Struck(n, into, 0.004f, (1, 1, 1), (3.93f, 0.3f, 0.3f), (9.2f, 0.1f, 0.12f)),
        ["bowl"] = (n, into) => Struck(n, into, 0.012f, (1, 1, 1), (1.0028f, 0.7f, 0.9f), (2.71f, 0.4f, 0.6f), (2.718f, 0.3f, 0.5f), (5.15f, 0.12f, 0.25f)),
        ["glass"] = (n, into) => Struck(n, into, 0.006f, (1, 1, 1), (1.004f, 0.5f, 0.9f), (2.32f, 0.25f, 0.4f), (4.25f, 0.08f, 0.2f)),
        ["drum"] = Drum,
        ["flute"] = Flute,
        ["hum"] = Hum,
        ["air"] = Air,
        ["fire"] = Fire,
        ["stone"] = Stone,
        ["spark"] = Spark,
    };

    /// <summary>Plucked string (Karplus-Strong), fine-tuned with an all-pass filter.</summary>
    static void String(Note note, float[] into, float brightness)
    {
        var hz = note.Hz(0);
        var period = Rate / hz - 0.5f;
        var line = new float[(int)(period - 0.1f)];
        var rest = period - line.Length;
        var tuning = (1 - rest) / (1 + rest);
        var keep = MathF.Pow(10, -3 / (hz * note.Seconds));

        Filter pick = default;
        for (var i = 0; i < line.Length; i++) line[i] = pick.Split(note.Noise(i), hz * (2 + 14 * brightness)).Low;
        var mean = line.Average();
        for (var i = 0; i < line.Length; i++) line[i] -= mean;

        float before = 0, softBefore = 0, tuned = 0;
        for (var i = 0; i < into.Length; i++)
        {
            ref var cell = ref line[i % line.Length];
            into[i] = cell;
            var soft = (cell + before) / 2 * keep;
            before = cell;
            tuned = tuning * (soft - tuned) + softBefore;
            softBefore = soft;
            cell = tuned;
        }
        Fade(into, 0.0015f, 0.05f);
    }

    /// <summary>Modal synthesis: a sum of decaying sines, each with frequency, gain and decay time relative to the fundamental.</summary>
    static void Struck(Note note, float[] into, float attack, params ReadOnlySpan<(float Ratio, float Gain, float Lasting)> tones)
    {
        foreach (var (ratio, gain, lasting) in tones)
        {
            var turn = Math.Tau * note.Hz(0) * ratio / Rate;
            if (turn > 2.5) continue;
            var shrink = Math.Pow(10, -3 / (note.Seconds * lasting * Rate));
            double a = 2 * Math.Cos(turn) * shrink, b = shrink * shrink, y1 = 0, y2 = -gain * Math.Sin(turn) / shrink;
            for (var i = 0; i < into.Length; i++)
            {
                var y = a * y1 - b * y2;
                y2 = y1;
                y1 = y;
                into[i] += (float)y;
            }
        }
        Fade(into, attack, 0.03f);
    }

    static void Drum(Note note, float[] into)
    {
        Filter skin = default;
        double turn = 0;
        for (var i = 0; i < into.Length; i++)
        {
            var time = i / (float)Rate;
            turn += note.Hz(i) * (1 + 1.3f * MathF.Exp(-time * 45)) / Rate;
            var slap = skin.Split(note.Noise(i), 900).Low * MathF.Exp(-time * 90);
            into[i] = MathF.Sin((float)(turn % 1) * MathF.Tau) * MathF.Exp(-6.9f * time / note.Seconds) + slap * 0.7f;
        }
        Fade(into, 0.002f, 0.03f);
    }

    static void Flute(Note note, float[] into)
    {
        Filter breath = default;
        double turn = 0;
        for (var i = 0; i < into.Length; i++)
        {
            var time = i / (float)Rate;
            var hz = note.Hz(i);
            turn += hz * (1 + 0.006f * MathF.Min(time * 2, 1) * MathF.Sin(time * 31)) / Rate;
            var angle = (float)(turn % 1) * MathF.Tau;
            var tone = MathF.Sin(angle) + 0.22f * MathF.Sin(2 * angle) + 0.1f * MathF.Sin(3 * angle);
            var air = breath.Split(note.Noise(i), hz * 1.02f, 6).Band;
            into[i] = (tone * 0.8f + air * 1.6f) * note.Swell(i, Math.Min(0.07f, note.Seconds * 0.3f), Math.Min(0.2f, note.Seconds * 0.5f));
        }
    }

    /// <summary>Drone: six harmonics with slowly drifting amplitudes.</summary>
    static void Hum(Note note, float[] into)
    {
        for (var k = 1; k <= 6; k++)
        {
            double turn = 0;
            var fixedHz = note.Whole(note.From * k);
            for (var i = 0; i < into.Length; i++)
            {
                turn += (note.Endless ? fixedHz : note.Hz(i) * k) / Rate;
                into[i] += MathF.Sin((float)(turn % 1) * MathF.Tau) * (0.25f + 0.75f * note.Wander(i, 1.5f, (uint)k)) / (k * MathF.Sqrt(k));
            }
        }
        Swell(note, into, 0.25f, 0.35f);
    }

    /// <summary>Wind: band-passed noise around the note's pitch.</summary>
    static void Air(Note note, float[] into)
    {
        Filter wide = default, narrow = default;
        for (var i = 0; i < into.Length; i++)
        {
            var hz = note.Hz(i) * (0.8f + 0.4f * note.Wander(i, 1.3f));
            var gust = 0.45f + 0.55f * note.Wander(i, 0.9f, 1);
            var noise = note.Noise(i);
            into[i] = (wide.Split(noise, hz, 0.9f).Band + 0.6f * narrow.Split(noise, hz * 1.5f, 5).Band) * gust;
        }
        Swell(note, into, 0.12f, 0.6f);
    }

    /// <summary>Fire: flickering low-passed noise with random crackles.</summary>
    static void Fire(Note note, float[] into)
    {
        Filter roar = default, crack = default;
        var spark = 0f;
        for (var i = 0; i < into.Length; i++)
        {
            var flicker = 0.35f + 0.65f * note.Wander(i, 11);
            var chance = note.Chance((uint)(i % note.Length), 7);
            if (chance < 28f / Rate) spark = 0.4f + chance * Rate / 28;
            spark *= 0.9975f;
            var noise = note.Noise(i);
            into[i] = roar.Split(noise, note.Hz(i) * 2, 0.8f).Low * flicker * 1.6f
                + crack.Split(noise * spark, 1400 + 1600 * note.Wander(i, 23, 1), 1.5f).Band * 0.5f;
        }
        Swell(note, into, 0.08f, 0.55f);
    }

    /// <summary>Rubble: low-passed noise with random resonant knocks.</summary>
    static void Stone(Note note, float[] into)
    {
        Filter rumble = default;
        float y1 = 0, y2 = 0, a = 0;
        const float Shrink = 0.9972f;
        for (var i = 0; i < into.Length; i++)
        {
            var chance = note.Chance((uint)(i % note.Length), 5);
            var hit = 0f;
            if (chance < 22f / Rate)
            {
                hit = 0.15f + 0.35f * chance * Rate / 22;
                a = 2 * Shrink * MathF.Cos(MathF.Tau * note.Hz(i) * (2 + 3 * note.Chance((uint)(i % note.Length), 6)) / Rate);
            }
            var y = a * y1 - Shrink * Shrink * y2 + hit;
            y2 = y1;
            y1 = y;
            into[i] = rumble.Split(note.Noise(i), note.Hz(i) * 1.2f, 1).Low * (0.8f + 1.6f * note.Wander(i, 9)) + y * 0.12f;
        }
        Swell(note, into, 0.02f, 0.6f);
    }

    /// <summary>Electricity: a sawtooth buzz and hiss, gated at random.</summary>
    static void Spark(Note note, float[] into)
    {
        Filter soft = default, hiss = default;
        double turn = 0;
        var gate = 0f;
        for (var i = 0; i < into.Length; i++)
        {
            turn += note.Hz(i) / Rate;
            var saw = (float)(turn % 1) * 2 - 1;
            gate += ((note.Wander(i, 45) > 0.45f ? 1 : 0.1f) - gate) * 0.01f;
            into[i] = (soft.Split(saw, 2200).Low * 0.5f + hiss.Split(note.Noise(i), 3200, 1.2f).Band * 0.35f) * gate;
        }
        Swell(note, into, 0.02f, 0.4f);
    }

    /// <summary>Applies an envelope whose attack and release are fractions of the note's length.</summary>
    static void Swell(Note note, float[] into, float attack, float release)
    {
        if (note.Endless) return;
        for (var i = 0; i < into.Length; i++) into[i] *= note.Swell(i, note.Seconds * attack, note.Seconds * release);
    }

    static void Fade(float[] samples, float attack, float release)
    {
        int rise = (int)(attack * Rate), fall = Math.Min((int)(release * Rate), samples.Length);
        for (var i = 0; i < Math.Min(rise, samples.Length); i++) samples[i] *= i / (float)rise;
        for (var i = 0; i < fall; i++) samples[^(i + 1)] *= i / (float)fall;
    }
}
