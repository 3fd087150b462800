namespace Content;

/// <summary>Reverb baked into stereo sounds: a feedback delay network of eight damped delay lines.</summary>
static class Hall
{
    static readonly int[] Ways = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2903];

    /// <summary>Mixes the reverb in place. A loop is processed twice, so that its tail wraps round to the start.</summary>
    public static void Add(float[] left, float[] right, float share, bool loop)
    {
        var lines = Array.ConvertAll(Ways, n => new float[n]);
        var dull = new float[Ways.Length];
        var at = new int[Ways.Length];
        var count = left.Length;
        float[] wetLeft = new float[count], wetRight = new float[count];
        for (var i = loop ? -count : 0; i < count; i++)
        {
            var now = i < 0 ? i + count : i;
            float sum = 0, l = 0, r = 0;
            for (var k = 0; k < lines.Length; k++)
            {
                dull[k] += (lines[k][at[k]] - dull[k]) * 0.35f;
                sum += dull[k];
                if (k % 2 == 0) l += dull[k];
                else r += dull[k];
            }
            // Householder feedback matrix: mixes the lines without changing their energy.
            for (var k = 0; k < lines.Length; k++)
            {
                lines[k][at[k]] = (dull[k] - sum / 4) * 0.86f + (k % 2 == 0 ? left[now] : right[now]) * 0.3f;
                if (++at[k] == lines[k].Length) at[k] = 0;
            }
            wetLeft[now] = l;
            wetRight[now] = r;
        }
        for (var i = 0; i < count; i++)
        {
            left[i] += wetLeft[i] * share;
            right[i] += wetRight[i] * share;
        }
    }
}
