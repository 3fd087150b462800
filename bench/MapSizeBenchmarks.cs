using Content;
using Game;

namespace Bench;

/// <summary>Static objects may lengthen a map's loading, but not its frames.</summary>
static class MapSizeBenchmarks
{
    const int FewObjects = 200;
    const int ManyObjects = 2000;

    public static void Run()
    {
        Report.Ratio($"frame with {ManyObjects} static objects, against {FewObjects}", goal: 1.1,
            () => IdleFrame(ManyObjects), () => IdleFrame(FewObjects), frames: 1000, rounds: 10);

        var game = Load(ManyObjects);
        var longest = 0.0;
        while (GameManager.Instance.IsLoading) longest = Math.Max(longest, Report.Time(() => game.Step(), frames: 1));
        Report.Milliseconds($"longest frame while loading {ManyObjects} static objects", goal: 1000, longest);
        BenchMap.Leave();
    }

    static Action IdleFrame(int objects)
    {
        var game = Load(objects).Arrive().Run(seconds: 1);
        return () => game.Step();
    }

    static GameDriver Load(int objects) => BenchMap.StartLoading($"Stones{objects}", size: 80, kit =>
    {
        var mesh = new MeshBuilder().Box(Vector3.One).Build("Stone");
        var material = new Material("Stone", Color.White);
        for (var i = 0; i < objects; i++)
            kit.Root.Child("Stone", o =>
            {
                o.Transform.Position = new Vector3(i % 50 * 3, 0, i / 50 * 3 + 10);
                o.Add<BoxCollider>();
                o.Add(new MeshRenderer { Mesh = mesh, Materials = [material] });
            });
    });
}
