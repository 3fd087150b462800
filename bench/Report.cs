namespace Bench;

/// <summary>
/// Takes measurements and prints one line for each, with its goal. Times are CPU times, which other programs on the machine hardly change.
/// </summary>
static class Report
{
    static int _missed, _explained;

    public static void Begin() => Console.WriteLine($"{"",-67} {"ours",10} {"baseline",10} {"result",8} {"goal",8}");

    /// <summary>Our time divided by a baseline's. The two run alternately, and the best round of each counts.</summary>
    public static void Ratio(string name, double goal, Func<Action> ours, Func<Action> baseline, int frames = 300, int rounds = 7)
    {
        var oursMs = double.MaxValue;
        var baselineMs = double.MaxValue;
        for (var i = 0; i < rounds; i++)
        {
            oursMs = Math.Min(oursMs, Time(ours(), frames));
            baselineMs = Math.Min(baselineMs, Time(baseline(), frames));
        }
        Ratio(name, goal, oursMs, baselineMs);
    }

    /// <summary>Prints two times in milliseconds and their ratio.</summary>
    public static void Ratio(string name, double goal, double oursMs, double baselineMs) =>
        Print(name, $"{oursMs:0.000} ms", $"{baselineMs:0.000} ms", oursMs / baselineMs, goal);

    public static void Milliseconds(string name, double goal, Func<Action> ours, int frames = 300) =>
        Milliseconds(name, goal, Best(ours, frames));

    public static void Milliseconds(string name, double goal, double time) => Print(name, $"{time:0.000} ms", "", time, goal);

    /// <summary>The time of a frame in the fastest round.</summary>
    public static double Best(Func<Action> ours, int frames = 300, int rounds = 7) =>
        Enumerable.Range(0, rounds).Min(_ => Time(ours(), frames));

    /// <summary>
    /// Bytes allocated per frame after a warm-up; the goal is none. A percentile counts, since frames in which something begins may
    /// allocate: a line of text, an attack. The share of such frames is printed too.
    /// </summary>
    public static void Bytes(string name, Action frame, int frames = 1500, int percentile = 90)
    {
        var bytesPerFrame = BytesPerFrame(frame, frames);
        var share = (double)bytesPerFrame.Count(bytes => bytes > 0) / frames;
        Print(name, $"in {share:0.0 %}", "", bytesPerFrame[frames * percentile / 100], goal: 0);
    }

    /// <summary>Bytes allocated by each frame after a warm-up, in ascending order.</summary>
    public static long[] BytesPerFrame(Action frame, int frames)
    {
        for (var i = 0; i < frames; i++) frame();
        var bytesPerFrame = new long[frames];
        for (var i = 0; i < frames; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            frame();
            bytesPerFrame[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(bytesPerFrame);
        return bytesPerFrame;
    }

    public static void Count(string name, double goal, double result) => Print(name, "", "", result, goal);

    /// <summary>Prints why goals were missed, if any were since the last explanation.</summary>
    public static void ExplainMisses(string reason)
    {
        if (_missed > _explained) Console.WriteLine($"  {reason}");
        _explained = _missed;
    }

    /// <summary>Returns how many measurements missed their goal.</summary>
    public static int End() => _missed;

    /// <summary>The CPU time of the median frame in milliseconds, over all threads.</summary>
    public static double Time(Action frame, int frames)
    {
        GC.Collect();
        var times = new double[frames];
        for (var i = 0; i < frames; i++)
        {
            var start = Environment.CpuUsage.TotalTime;
            frame();
            times[i] = (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[frames / 2];
    }

    static void Print(string name, string ours, string baseline, double result, double goal)
    {
        if (result > goal) _missed++;
        Console.WriteLine($"{name,-67} {ours,10} {baseline,10} {result,8:0.00} {goal,8:0.##}{(result > goal ? "  missed" : "")}");
    }
}
