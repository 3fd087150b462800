/*
 * Enters the real maps and tests their geometry with navigation paths, rays and object searches.
 * The route test depends on its order: ferries dock while the gates are still shut, the gates are
 * probed, and only then are the areas cleared and the whole route walked. HasPath decides each of
 * those questions and accepts complete paths only. The bridge and secret point tests go through
 * all recipes, boss maps included.
 */
namespace Tests;

/// <summary>Layout rules that every map must meet.</summary>
public class MapLayoutTests
{
    static readonly NavFilter Ground = new(NavMesh.Walkable, 0);

    public static TheoryData<string> Maps => [.. MapRecipes.All.Where(r => !r.IsBossMap).Select(r => r.Id)];

    /// <summary>
    /// First checks that no closed gate can be bypassed. Then opens all gates, as for a resumed save, and checks the path
    /// from each area to the next, on foot and by lift.
    /// </summary>
    [Theory]
    [MemberData(nameof(Maps))]
    public void Closed_gates_block_the_route_and_open_ones_connect_all_areas_and_mob_spawns(string id)
    {
        using var game = GameDriver.Enter(id);
        var areas = Map.Current!._Areas.Where(a => a.MapID == "").ToArray();
        // The openers are found through the targets of each area's clear event; an area without
        // listeners adds nothing.
        var openers = areas.SelectMany(a => a._ClearEvent?.GetInvocationList() ?? [])
            .Select(d => d.Target).OfType<GimmickActivator>().ToArray();
        var ferries = openers.Where(o => o.Get<FloatingIsland>() != null).ToArray();
        var gates = openers.Except(ferries).ToArray();
        // Without a gate the loop below would pass without testing anything.
        Assert.NotEmpty(gates);
        Assert.DoesNotContain(areas.Skip(1).SelectMany(a => a.Object.GetAll<WarpStone>()), stone => stone.IsEnabled);
        // The ferries go first because a docked one could open a way round a gate that is still
        // closed.
        foreach (var isle in ferries) isle.Activate();
        game.Run(seconds: 8);
        Assert.DoesNotContain("SE_PLY_WARP_ARK", game.Sounds);
        // Asks for a path from 1.5 m on one side of the gate to 1.5 m on the other. While it is
        // closed, a complete path can only lead round it.
        foreach (var gate in gates)
            Assert.False(HasPath(gate.Transform.PointToWorld(new(0, 0, -1.5f)), gate.Transform.PointToWorld(new(0, 0, 1.5f))),
                $"One can walk round {gate.Object}, {gate.Transform.LocalPosition}");

        foreach (var area in areas) area.ClearArea();
        Partner.Instance.SetTurnToPlayerEnabled(false);
        // Her obstacle would otherwise cut into the ground on which the paths are calculated.
        Partner.Instance.SetEnableObstacle(false);
        game.Run(seconds: 4);

        // Holds one point more than there are areas: three areas give three starts and the last
        // one's end, so i + 1 stays in range.
        Transform[] starts = [.. areas.Select(a => a._PlayerStartPoint!), areas[^1].Transform.Find("End")!];
        for (var i = 0; i < areas.Length; i++)
        {
            var start = starts[i].Position;
            var end = starts[i + 1].Position;
            foreach (var point in new[] { starts[i], areas[i]._PartnerStartPoint!, areas[i]._FettersStartPoint! })
                Assert.True(NavMeshUtils.HasNavMesh(point.Position, out _, Ground), $"{point.Object} is not on the ground");
            var lift = areas[i].Object.GetInChildren<Elevator>();
            // A lift breaks the walkable ground, so the route is tested in two pieces: to the
            // cage, and from the upper stop onwards.
            var isConnected = lift == null
                ? HasPath(start, end)
                : HasPath(start, lift._CageObject.Transform.Position) && HasPath(lift._UpLocator.Transform.Position, end);
            Assert.True(isConnected, $"{areas[i].Object}: no path to its end");

            Assert.All(areas[i]._MobSpawners, s => Assert.True(HasPath(start, s.Transform.Position), $"{s.Object} is out of reach"));
        }
    }

    /// <summary>Where a sloping deck dives into the ground at its end, planks show through the grass.</summary>
    [Fact]
    public void Bridges_end_on_top_of_the_ground()
    {
        const string PlanksName = "Planks";
        using var game = GameDriver.Boot();
        var isAnyFound = false;
        foreach (var id in MapRecipes.All.Select(r => r.Id))
            foreach (var planks in game.GoTo(id).All<BoxCollider>().Where(c => c.Name == PlanksName))
            {
                isAnyFound = true;
                // Probes five places, at -0.4, -0.2, 0, 0.2 and 0.4 of the length. The limit of
                // 0.5 leaves room for rounding in the summed steps.
                for (var along = -0.4f; along < 0.5f; along += 0.2f)
                {
                    var deck = planks.Transform.PointToWorld(new Vector3(0, 0, planks.Size.Z * along));
                    // The ray starts half a metre above the deck, so ground lying over the planks
                    // is hit before they are.
                    Assert.True(Physics.Ray(deck + Vector3.UnitY * 0.5f, -Vector3.UnitY, out var top, 1, 1, QueryTriggers.Ignore));
                    // Another collider may be hit first only if it lies less than 1 cm above the
                    // deck point.
                    Assert.True(top.Collider!.Name == PlanksName || top.Point.Y < deck.Y + 0.01f,
                        $"{id}: {top.Collider.Object} covers {deck}");
                }
            }
        Assert.True(isAnyFound, $"No map has a bridge with colliders named \"{PlanksName}\"");
    }

    static bool HasPath(Vector3 from, Vector3 to)
    {
        var path = new NavPath();
        // A path that ends short of its target has another status and counts as none.
        return NavMeshUtils.CalculatePath(from, to, Ground, path) && path.Status == NavPathStatus.Complete;
    }

    [Fact]
    public void Maps_have_two_secret_points()
    {
        // Maps that share a start map are parts of one, and the two points may be spread over
        // them.
        foreach (var parts in MapRecipes.All.GroupBy(r => Tables.Get<MapSO>("maps").Get(r.Id).StartMapId))
        {
            var found = new List<int>();
            foreach (var part in parts)
            {
                using var game = GameDriver.Enter(part.Id);
                found.AddRange(game.All<SecretPoint>().Select(s => s.ID));
            }
            // Sorting makes the order of the parts irrelevant; a missing, repeated or third ID
            // fails.
            Assert.True(found.Order().SequenceEqual([1, 2]), $"{parts.Key}: {string.Join(", ", found)}");
        }
    }
}
