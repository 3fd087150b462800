namespace Tests;

/// <summary>Random play and the like take their full time with <c>./test --long</c> and give a taste of it otherwise.</summary>
static class RunLength
{
    public static bool IsLong { get; } = Environment.GetEnvironmentVariable("LONG") != null;

    public static int Of(int brief, int full) => IsLong ? full : brief;
}
