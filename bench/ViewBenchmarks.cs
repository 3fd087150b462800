using System.Diagnostics;
using Content;
using Game;

namespace Bench;

/// <summary>The view with the most triangles in each chapter, rendered at the size of the window as software rendering does it.</summary>
static class ViewBenchmarks
{
    const int Frames = 60;

    /// <summary>Map, and the player's position and yaw.</summary>
    static readonly (string Map, Vector3 At, float Yaw)[] FullestViews =
    [
        ("Ch1_Map1", new(0, 0, 46), 0),
        ("Ch2_Map1", new(-18.9f, -7, 11.6f), 135),
        ("Ch3_Map4", new(0, 0, 0), 45),
        ("Ch4_Map1", new(0, 0, 44.6f), 270),
        ("Ch5_Map4", new(0, 0, 0), 0),
        ("Ch6_Map2", new(0, 0, 0), 0),
    ];

    public static void Run()
    {
        foreach (var (map, at, yaw) in FullestViews)
        {
            using var game = GameDriver.Enter(map);
            Player.Instance.Transform.SetPose(at, Maths.Euler(0, yaw, 0));
            game.Step();
            var times = Medians(PlayerOptions.QualityMode3.Standard, PlayerOptions.QualityMode3.Low);
            // The script "compare" reads this line.
            Report.Ratio($"a view of {map}, lowest options against standard", goal: 0.5, times[1].Cpu, times[0].Cpu);
            Report.Milliseconds($"a view of {map}, elapsed", goal: 1000 / 30f, times[0].Elapsed);
        }
        Report.ExplainMisses("The elapsed times are meant for eight idle cores.");
    }

    static void Apply(PlayerOptions.QualityMode3 level)
    {
        var settings = RenderSettings.Current;
        settings.AntiAliasing = 0;
        settings.RenderScale = 1;
        settings.ShadowDistance = 45;
        settings.LodBias = PlayerOptions.LODBiasValue(level);
        settings.Shadows = PlayerOptions.ShadowQualityValue(level) > 0;
        settings.ShaderLevel = (int)level;
        settings.TextureLimit = level == PlayerOptions.QualityMode3.Low ? 1 : 0;
    }

    /// <summary>
    /// The median milliseconds of a frame at each of the levels, in turn. Each has a screen of its own, which keeps its caches.
    /// </summary>
    static (double Elapsed, double Cpu)[] Medians(params PlayerOptions.QualityMode3[] levels)
    {
        var screens = Array.ConvertAll(levels, _ => Engine.Screen.OffScreen(1280, 720));
        var times = Array.ConvertAll(levels, _ => new List<(double Elapsed, double Cpu)>());
        for (var frame = -3; frame < Frames; frame++)
            for (var i = 0; i < levels.Length; i++)
            {
                Apply(levels[i]);
                var elapsed = TimeSpan.Zero;
                var cpu = Report.Time(() =>
                {
                    var start = Stopwatch.GetTimestamp();
                    screens[i].Draw();
                    screens[i].Finish();
                    elapsed = Stopwatch.GetElapsedTime(start);
                }, frames: 1);
                if (frame >= 0) times[i].Add((elapsed.TotalMilliseconds, cpu));
            }
        foreach (var screen in screens) screen.Dispose();
        return Array.ConvertAll(times, t => (Median(t.Select(x => x.Elapsed)), Median(t.Select(x => x.Cpu))));

        static double Median(IEnumerable<double> values) => values.Order().ElementAt(Frames / 2);
    }
}
