using System.Numerics;

namespace Bench;

static class NavigationRows
{
    const int Chasers = 10;

    public static void Run()
    {
        Table.Milliseconds($"ways of {Chasers} chasers over 60 × 60 m, each frame", 0.2, Chase);
        Table.Bytes("allocated by these ways", 0, Chase());
        Table.Milliseconds("mesh of a map of 100 × 60 m", 250, () => () => NavMesh.Build(Ruins(100, 60)), frames: 1);
    }

    /// <summary>A floor full of walls, with stairs and a ramp to a platform in its middle.</summary>
    static NavGeometry Ruins(float width, float depth)
    {
        var geometry = new NavGeometry();
        geometry.AddBox(new(0, -0.5f, 0), new(width, 1, depth));
        Rng.Seed(1);
        for (var i = 0; i < width * depth / 40; i++)
            geometry.AddBox(Place(width, depth) with { Y = 1 }, new(Rng.Range(0.5f, 4), 2, Rng.Range(0.3f, 1.5f)), Maths.Euler(0, Rng.Range(0, 360), 0));
        for (var i = 0; i < 10; i++) geometry.AddBox(new(i * 0.35f - 7.5f, 0.15f + i * 0.15f, 0), new(0.35f, 0.3f + i * 0.3f, 3));
        geometry.AddBox(new(0, 2.85f, 0), new(8.3f, 0.3f, 6));
        geometry.AddBox(new(8, 1.4f, 0), new(9, 0.3f, 3), Maths.Euler(0, 0, -20));
        return geometry;
    }

    static Vector3 Place(float width, float depth) => new(Rng.Range(-width / 2, width / 2), 0, Rng.Range(-depth / 2, depth / 2));

    static Action Chase()
    {
        Loop.Begin();
        NavMesh.Build(Ruins(60, 60));
        var paths = new NavPath[Chasers];
        var places = new Vector3[Chasers];
        for (var i = 0; i < Chasers; i++)
        {
            paths[i] = new NavPath();
            NavMesh.Sample(Place(50, 50), 10, NavMesh.AllAreas, out var hit);
            places[i] = hit.Position;
        }
        var frame = 0;
        return () =>
        {
            frame++;
            var prey = new Vector3(MathF.Sin(frame * 0.005f) * 24, 0, MathF.Cos(frame * 0.0037f) * 24);
            for (var i = 0; i < Chasers; i++)
                if (NavMesh.Path(places[i], prey, NavMesh.AllAreas, paths[i])) places[i] = Maths.MoveTowards(places[i], paths[i].Corners[1], 0.05f);
        };
    }
}
