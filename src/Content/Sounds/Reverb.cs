namespace Content;

/// <summary>Reverb baked into stereo sounds: a feedback delay network of eight damped delay lines.</summary>
static class Reverb
{
    static readonly int[] DelaySamples = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2903];

    /// <summary>Mixes the reverb in place. A loop is processed twice, so that its tail wraps round to the start.</summary>
    public static void Add(float[] left, float[] right, float wetGain, bool loop)
    {
        var lines = Array.ConvertAll(DelaySamples, n => new float[n]);
        var damped = new float[DelaySamples.Length];
        var cursors = new int[DelaySamples.Length];
        var count = left.Length;
        float[] wetLeft = new float[count], wetRight = new float[count];
        for (var i = loop ? -count : 0; i < count; i++)
        {
            var sample = i < 0 ? i + count : i;
            float sum = 0, l = 0, r = 0;
            for (var k = 0; k < lines.Length; k++)
            {
                damped[k] += (lines[k][cursors[k]] - damped[k]) * 0.35f;
                sum += damped[k];
                if (k % 2 == 0) l += damped[k];
                else r += damped[k];
            }
            // Householder feedback matrix: mixes the lines without changing their energy.
            for (var k = 0; k < lines.Length; k++)
            {
                lines[k][cursors[k]] = (damped[k] - sum / 4) * 0.86f + (k % 2 == 0 ? left[sample] : right[sample]) * 0.3f;
                if (++cursors[k] == lines[k].Length) cursors[k] = 0;
            }
            wetLeft[sample] = l;
            wetRight[sample] = r;
        }
        for (var i = 0; i < count; i++)
        {
            left[i] += wetLeft[i] * wetGain;
            right[i] += wetRight[i] * wetGain;
        }
    }
}
