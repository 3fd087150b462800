namespace Engine;

/// <summary>The simulation's only random number generator (PCG32). The same seed gives the same game.</summary>
public static class Rng
{
    static readonly PerGame<ulong> State = new(() => 0x853c49e6748fea9bUL);

    public static void Seed(ulong seed)
    {
        State.Value = seed + 0x853c49e6748fea9bUL;
        Next();
        Next();
    }

    static uint Next()
    {
        ref var state = ref State.Value;
        var old = state;
        state = old * 6364136223846793005UL + 1442695040888963407UL;
        var mixed = (uint)((old >> 18 ^ old) >> 27);
        return BitOperations.RotateRight(mixed, (int)(old >> 59));
    }

    /// <summary>0 to 1, both ends included.</summary>
    public static float Unit() => (Next() >> 8) / (float)0xFFFFFF;

    /// <summary>Both ends included.</summary>
    public static float Range(float from, float to) => from + (to - from) * Unit();

    /// <summary>Excludes the upper end; an empty range returns its lower end.</summary>
    public static int Range(int from, int to) => to <= from ? from : from + (int)(Next() % (uint)(to - from));

    /// <summary>A weighted random index; -1 if no weight is positive.</summary>
    public static int Weighted(ReadOnlySpan<float> weights)
    {
        var sum = 0f;
        foreach (var weight in weights) sum += MathF.Max(weight, 0);
        if (sum <= 0) return -1;

        var rest = Range(0, sum);
        var last = -1;
        for (var i = 0; i < weights.Length; i++)
        {
            if (weights[i] <= 0) continue;
            last = i;
            rest -= weights[i];
            if (rest < 0) break;
        }
        return last;
    }

    public static Vector3 InSphere()
    {
        while (true)
        {
            var p = new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f));
            if (p.LengthSquared() <= 1) return p;
        }
    }

    public static Vector3 OnSphere()
    {
        var p = InSphere().Normalized();
        return p == Vector3.Zero ? Vector3.UnitY : p;
    }
}
