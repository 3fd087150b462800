using System.Diagnostics;

namespace Bench;

/// <summary>Measures, and prints a line for each figure with its goal.</summary>
static class Table
{
    static int _missed;

    public static void Begin() => Console.WriteLine($"{"",-62} {"ours",10} {"baseline",10} {"result",8} {"goal",8}");

    /// <summary>How our time compares with that of a baseline. Both run in turns, and each counts with its best round.</summary>
    public static void Ratio(string name, double goal, Func<Action> ours, Func<Action> baseline, int frames = 300, int rounds = 7)
    {
        double mine = double.MaxValue, theirs = double.MaxValue;
        for (var i = 0; i < rounds; i++)
        {
            mine = Math.Min(mine, Time(ours(), frames));
            theirs = Math.Min(theirs, Time(baseline(), frames));
        }
        Share(name, goal, mine, theirs);
    }

    /// <summary>Two times in milliseconds, and how the first compares with the second.</summary>
    public static void Share(string name, double goal, double mine, double theirs) =>
        Print(name, $"{mine:0.000} ms", $"{theirs:0.000} ms", mine / theirs, goal);

    public static void Milliseconds(string name, double goal, Func<Action> ours, int frames = 300)
    {
        var mine = Best(ours, frames);
        Print(name, $"{mine:0.000} ms", "", mine, goal);
    }

    /// <summary>The time of a frame in its best round, in milliseconds.</summary>
    public static double Best(Func<Action> ours, int frames = 300, int rounds = 7) =>
        Enumerable.Range(0, rounds).Min(_ => Time(ours(), frames));

    /// <summary>What a frame allocates once it has found its rhythm. Things that begin may take some, so nine frames in ten count.</summary>
    public static void Bytes(string name, double goal, Action frame, int frames = 1500)
    {
        for (var i = 0; i < frames; i++) frame();
        var each = new long[frames];
        for (var i = 0; i < frames; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            frame();
            each[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(each);
        Print(name, $"{each.Average():0} B", "", each[frames * 9 / 10], goal);
    }

    public static void Count(string name, double goal, double result) => Print(name, "", "", result, goal);

    /// <summary>How many figures missed their goal.</summary>
    public static int End() => _missed;

    static double Time(Action frame, int frames)
    {
        GC.Collect();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < frames; i++) frame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / frames;
    }

    static void Print(string name, string ours, string baseline, double result, double goal)
    {
        if (result > goal) _missed++;
        Console.WriteLine($"{name,-62} {ours,10} {baseline,10} {result,8:0.00} {goal,8:0.##}{(result > goal ? "  missed" : "")}");
    }
}
