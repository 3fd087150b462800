namespace Game;

public static class AlgorithmUtils
{
    /// <summary>Fisher-Yates shuffle, in place.</summary>
    public static void Shuffle<T>(IList<T> a)
    {
        for (var n = a.Count; n > 1; n--)
        {
            var k = Rng.Range(0, n);
            (a[n - 1], a[k]) = (a[k], a[n - 1]);
        }
    }

    public static void Swap<T>(ref T x, ref T y) => (x, y) = (y, x);
}
