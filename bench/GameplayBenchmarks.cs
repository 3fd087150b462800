using Content;
using Game;

namespace Bench;

/// <summary>The whole game, played by script.</summary>
static class GameplayBenchmarks
{
    static readonly string[] Maps = ["Test_Gimmicks", .. MapRecipes.All.Select(r => r.Id)];

    public static void Run()
    {
        Report.Ratio("twice the state machines, grabbables and chargers", goal: 2.1, () => Crowd(120), () => Crowd(60),
            frames: 200, rounds: 10);
        BenchMap.Leave();

        foreach (var map in Maps[..2])
        {
            using var game = GameDriver.Enter(map);
            Report.Bytes($"allocated by a frame in {map}, standing", () => game.Step());
            Report.Bytes($"allocated by a frame in {map}, walking", () => Walk(game));
            using var screen = Engine.Screen.OffScreen(64, 36);
            Report.Bytes($"allocated by rendering {map}", () => screen.Draw(), frames: 50);
        }
        var visits = Array.ConvertAll(Maps, Visit);
        var slowest = visits.MaxBy(v => v.FrameMs);
        var mostDrawCalls = visits.MaxBy(v => v.DrawCalls);
        var mostTriangles = visits.MaxBy(v => v.Triangles);
        var mostBytes = visits.MaxBy(v => v.Bytes);
        Report.Ratio($"a scripted frame in {slowest.Map}, against real time", goal: 0.1, slowest.FrameMs, Clock.Step * 1000);
        Report.Count($"draw calls of the worst view, in {mostDrawCalls.Map}", goal: 90, mostDrawCalls.DrawCalls);
        Report.Count($"triangles of the worst view, in {mostTriangles.Map}", goal: 150_000, mostTriangles.Triangles);
        Report.Count($"bytes allocated by a steady frame, in {mostBytes.Map}", goal: 0, mostBytes.Bytes);
        LoadEveryMapTwice();
    }

    /// <summary>The first round fills the caches and compiles the code; the second must leave no more behind.</summary>
    static void LoadEveryMapTwice()
    {
        using var game = GameDriver.Boot();
        var memory = new long[2];
        var slowest = (Map: "", Ms: 0.0);
        for (var round = 0; round < memory.Length; round++)
        {
            foreach (var map in Maps[1..])
            {
                var ms = Report.Time(() => game.GoTo(map), frames: 1);
                if (round > 0 && ms > slowest.Ms) slowest = (map, ms);
            }
            memory[round] = GC.GetTotalMemory(forceFullCollection: true);
        }
        Report.Milliseconds($"loading and entering {slowest.Map}", goal: 1000, slowest.Ms);
        Report.Count($"MB more than {memory[0] >> 20} after a second pass through all maps", goal: 2, (memory[1] - memory[0]) / 1e6);
    }

    /// <summary>Times a walk, then looks in eight directions from the start of each area for the highest rendering cost.</summary>
    static (string Map, double FrameMs, int DrawCalls, int Triangles, long Bytes) Visit(string map)
    {
        using var game = GameDriver.Enter(map);
        const int Frames = 200;
        var medianBytes = Report.BytesPerFrame(() => game.Step(), Frames)[Frames / 2];
        var frame = Report.Best(() => () => Walk(game), rounds: 5);
        var drawCalls = 0;
        var triangles = 0;
        // At higher levels, software rendering draws some surfaces separately that a GPU draws in one call.
        RenderSettings.Current.ShaderLevel = 0;
        game.LeftHand.Push(0, 0);
        foreach (var area in game.All<Area>())
            for (var yaw = 0; area._PlayerStartPoint != null && yaw < 360; yaw += 45)
            {
                Player.Instance.Transform.SetPose(area._PlayerStartPoint.Position, Maths.Euler(0, yaw, 0));
                game.Step();
                // For two frames after a jump, the map of static shadows still has to scroll along each axis.
                for (var i = 0; i < 3; i++) game.Look(320, 180);
                drawCalls = Math.Max(drawCalls, game.Cost.DrawCalls);
                triangles = Math.Max(triangles, game.Cost.Triangles);
            }
        return (map, frame, drawCalls, triangles, medianBytes);
    }

    /// <summary>One frame of walking in a circle with the left stick.</summary>
    static void Walk(GameDriver game)
    {
        game.LeftHand.Push(MathF.Sin(Clock.Now), MathF.Cos(Clock.Now));
        game.Step();
    }

    /// <summary>A flat map full of stations, each with a crate, a plate, a shutter and a charger.</summary>
    static Action Crowd(int stations)
    {
        var game = BenchMap.Enter($"Crowd{stations}", size: 100, kit =>
        {
            for (var i = 0; i < stations; i++)
            {
                var station = kit.Within("Station", new Vector3(i % 12 * 7 - 40, 0.05f, i / 12 * 7 - 30));
                station.Crate(new Vector3(0, 0, 1));
                station.Plate(new Vector3(0, 0, -1), mass: 8, station.Shutter(new Vector3(0, 0, -2)));
                station.Put("Charger", new Vector3(2, 0, 0), 0, o => ChargerModel.Build(o, Spirit.SpiritType.Fire));
            }
        });
        game.Run(seconds: 3);
        return () => game.Step();
    }
}
