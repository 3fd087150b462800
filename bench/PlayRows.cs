/*
 * Runs the game by script and hands the cost of it to Table, which prints each figure beside its
 * goal. Run first times two sizes of a synthetic room built by Crowd, then checks two maps for
 * allocations, and last sends Visit through the full map list. Visit and the allocation checks
 * drive the player through GameDriver, with Walk as the shared load.
 */
using System.Numerics;
using Content;
using Game;

namespace Bench;

/// <summary>The whole game, played by script.</summary>
static class PlayRows
{
    static readonly string[] Maps = ["Test_Gimmicks", .. Recipes.All.Select(r => r.Id)];

    public static void Run()
    {
        Table.Ratio("twice the machines, grabbables and chargers", 2.1, () => Crowd(120), () => Crowd(60), frames: 200, rounds: 10);
        // The actions from Crowd leave their room open, so the last one is left here before a map
        // is entered.
        Room.Leave();

        // Only the test map and the first recipe; the range throws if there is no recipe.
        foreach (var map in Maps[..2])
        {
            using var game = GameDriver.Enter(map);
            Table.Bytes($"allocated by a frame in {map}, standing", 0, () => game.Step());
            Table.Bytes($"allocated by a frame in {map}, walking", 0, () => Walk(game));
            using var screen = Engine.Screen.OffScreen(64, 36);
            Table.Bytes($"allocated by a picture of {map}", 0, () => screen.Draw(), frames: 50);
        }
        var visits = Array.ConvertAll(Maps, Visit);
        // Each figure picks its own worst map, so the three lines may name three different ones.
        var (busiest, fullest, finest) = (visits.MaxBy(v => v.Frame), visits.MaxBy(v => v.DrawCalls), visits.MaxBy(v => v.Triangles));
        // Both times are in milliseconds. With a step of 20 ms, a frame of 1 ms would give 0.05
        // and meet the goal.
        Table.Share($"a scripted frame in {busiest.Map}, against real time", 0.1, busiest.Frame, Clock.Step * 1000);
        Table.Count($"draw calls of the fullest view, in {fullest.Map}", 150, fullest.DrawCalls);
        Table.Count($"triangles of the fullest view, in {finest.Map}", 300_000, finest.Triangles);
    }

    /// <summary>Walks for a while, then turns round where each area begins.</summary>
    static (string Map, double Frame, int DrawCalls, int Triangles) Visit(string map)
    {
        using var game = GameDriver.Enter(map);
        var frame = Table.Best(() => () => Walk(game), rounds: 5);
        int drawCalls = 0, triangles = 0;
        // Walk leaves the stick pushed, so it is centred before the player is placed for the
        // views.
        game.LeftHand.Push(0, 0);
        foreach (var area in game.All<Area>())
            for (var yaw = 0; area._PlayerStartPoint != null && yaw < 360; yaw += 45)
            {
                Player.Instance.Transform.SetPose(area._PlayerStartPoint.Position, Maths.Euler(0, yaw, 0));
                game.Step().Look();
                drawCalls = Math.Max(drawCalls, game.Cost.DrawCalls);
                triangles = Math.Max(triangles, game.Cost.Triangles);
            }
        return (map, frame, drawCalls, triangles);
    }

    /// <summary>In a circle, with the stick of the left hand.</summary>
    static void Walk(GameDriver game)
    {
        // Follows the game clock, so the direction turns with game time and not with the speed of
        // the machine.
        game.LeftHand.Push(MathF.Sin(Clock.Now), MathF.Cos(Clock.Now));
        game.Step();
    }

    /// <summary>A bare floor full of stations, each with something to take, to shoot and to watch.</summary>
    static Action Crowd(int stations)
    {
        var game = Room.Enter($"Crowd{stations}", 100, kit =>
        {
            for (var i = 0; i < stations; i++)
            {
                // Twelve stations to a row, 7 apart both ways. Station 13 stands in column 1 of
                // row 1, at x = -33 and z = -23.
                var place = kit.Within("Station", new Vector3(i % 12 * 7 - 40, 0.05f, i / 12 * 7 - 30));
                place.Crate(new Vector3(0, 0, 1));
                place.Plate(new Vector3(0, 0, -1), 8, place.Shutter(new Vector3(0, 0, -2)));
                place.Put("Charger", new Vector3(2, 0, 0), 0, o => ChargerModel.Build(o, Spirit.SpiritType.Fire));
            }
        });
        // The room runs for three seconds before the action is returned, so neither building nor
        // settling is part of the measured time.
        game.Run(seconds: 3);
        return () => game.Step();
    }
}
