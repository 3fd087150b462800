using System.Diagnostics;
using Content;

namespace Tests;

public sealed class MapSizeTests
{
    const int Small = 200, Large = 2000;

    [Fact]
    public void What_stands_still_costs_no_time()
    {
        using var game = GameDriver.Boot();
        var (small, large) = (Enter(game, Small), Enter(game, Large));
        Assert.InRange(large.Build, 0, 1000);

        // Others work on this machine too, so the quickest of many short runs counts.
        for (var round = 0; round < 20 && large.Frame > small.Frame * 1.1; round++)
        {
            small = Quicker(small, Enter(game, Small));
            large = Quicker(large, Enter(game, Large));
        }
        Assert.InRange(large.Frame / small.Frame, 0, 1.1);
    }

    static (double Build, double Frame) Quicker((double Build, double Frame) a, (double Build, double Frame) b) =>
        (Math.Min(a.Build, b.Build), Math.Min(a.Frame, b.Frame));

    /// <summary>Milliseconds that the map takes to be built, and a frame in it.</summary>
    static (double Build, double Frame) Enter(GameDriver game, int objects)
    {
        var id = $"Stones{objects}";
        if (Catalogue.Scene(id) == null) TestMaps.Add(id, map =>
        {
            var mesh = new MeshBuilder().Box(Vector3.One).Build("Stone");
            var material = new Material("Stone", Color.White);
            for (var i = 0; i < objects; i++)
                map.Object.Child("Stone", o =>
                {
                    o.Transform.Position = new Vector3(i % 50 * 3, 0, i / 50 * 3 + 10);
                    o.Add<BoxCollider>();
                    o.Add(new MeshRenderer { Mesh = mesh, Materials = [material] });
                });
        });
        GameManager.Instance.ChangeMap(id, isRetry: false, 0, clearAreaProgressOnRetry: false);
        var build = 0.0;
        while (GameManager.Instance.IsLoading) build = Math.Max(build, Time(1));
        game.Arrive().Run(seconds: 1);

        var frame = double.MaxValue;
        for (var run = 0; run < 30; run++) frame = Math.Min(frame, Time(60) / 60);
        return (build, frame);

        double Time(int frames)
        {
            var watch = Stopwatch.StartNew();
            game.Step(frames);
            return watch.Elapsed.TotalMilliseconds;
        }
    }
}
