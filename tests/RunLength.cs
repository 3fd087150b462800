namespace Tests;

/// <summary>Length of the soak tests: full with <c>./test --long</c>, brief otherwise.</summary>
static class RunLength
{
    public static bool IsLong { get; } = Environment.GetEnvironmentVariable("LONG") != null;

    public static int Of(int brief, int full) => IsLong ? full : brief;
}
