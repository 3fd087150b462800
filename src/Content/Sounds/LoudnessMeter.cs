namespace Content;

/// <summary>Integrated loudness in LUFS, after ITU-R BS.1770: K-weighted, and gated so that quiet passages don't count.</summary>
public static class LoudnessMeter
{
    const int SubBlock = AudioClip.SampleRate / 10;
    const int SubBlocksPerBlock = 4;
    const double AbsoluteGate = -70, RelativeGate = -10;

    struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        double _z1, _z2;

        public double Process(double x)
        {
            var y = b0 * x + _z1;
            _z1 = b1 * x - a1 * y + _z2;
            _z2 = b2 * x - a2 * y;
            return y;
        }
    }

    public static float Measure(params float[][] channels)
    {
        var powers = new double[channels[0].Length / SubBlock];
        foreach (var channel in channels) AddPowers(channel, powers);

        var blocks = Enumerable.Range(0, Math.Max(powers.Length - SubBlocksPerBlock + 1, 0))
            .Select(i => powers.AsSpan(i, SubBlocksPerBlock).ToArray().Average()).Where(power => Lufs(power) > AbsoluteGate).ToList();
        if (blocks.Count == 0) return (float)AbsoluteGate;
        var gate = Lufs(blocks.Average()) + RelativeGate;
        return (float)Lufs(blocks.Where(power => Lufs(power) > gate).Average());
    }

    static double Lufs(double power) => -0.691 + 10 * Math.Log10(Math.Max(power, 1e-12));

    static void AddPowers(float[] samples, double[] powers)
    {
        Biquad shelf = HighShelf(hz: 1682, decibels: 4, q: 0.7072), highPass = HighPass(hz: 38.1, q: 0.5);
        for (var i = 0; i < powers.Length * SubBlock; i++)
        {
            var weighted = highPass.Process(shelf.Process(samples[i]));
            powers[i / SubBlock] += weighted * weighted / SubBlock;
        }
    }

    static Biquad HighShelf(double hz, double decibels, double q)
    {
        double k = Math.Tan(Math.PI * hz / AudioClip.SampleRate), high = Math.Pow(10, decibels / 20), band = Math.Sqrt(high);
        var a0 = 1 + k / q + k * k;
        return new Biquad((high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0,
            2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0);
    }

    static Biquad HighPass(double hz, double q)
    {
        var k = Math.Tan(Math.PI * hz / AudioClip.SampleRate);
        var a0 = 1 + k / q + k * k;
        return new Biquad(1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0);
    }
}
