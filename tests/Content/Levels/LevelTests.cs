/*
 * Enters real maps and checks what level design can break: gates that can be walked round, ground
 * that the partner cannot cross, secret points, sleeping warp stones, and lost things that do not
 * return. Each test opens its own game, so what it moves or opens does not reach the next.
 * Walkability is judged by Leads, which accepts only a complete path on the navigation mesh.
 */
using Content;

namespace Tests;

/// <summary>What every map must keep, and each of them played to its end.</summary>
public class LevelTests
{
    static readonly NavFilter Ground = new(NavMesh.Walkable, 0);

    public static TheoryData<string> Maps => [.. Recipes.All.Select(r => r.Id)];

    /// <summary>
    /// Tries to walk round what bars the way. Then opens all ways as for a saved game that goes on behind them, and follows the partner
    /// from area to area, on foot and by lift.
    /// </summary>
    [Theory]
    [MemberData(nameof(Maps))]
    public void Gates_close_the_way_and_the_partner_gets_everywhere_when_they_are_open_and_four_mobs_have_room(string id)
    {
        using var game = GameDriver.Enter(id);
        var areas = Map.Current!._Areas.Where(a => a.MapID == "").ToArray();
        // What listens to the clearing of an area is split by kind: true holds the gates, false
        // the floating isles.
        var ways = areas.SelectMany(a => a._ClearEvent!.GetInvocationList()).Select(way => (GimmickActivator)way.Target!).ToLookup(way => way.Get<FloatingIsland>() == null);
        Assert.DoesNotContain(areas.Skip(1).SelectMany(a => a.Object.GetAll<WarpStone>()), stone => stone.IsEnabled);
        // The isles are docked first while the gates stay shut. Otherwise a missing isle could bar
        // the way and hide that a gate can be walked round.
        foreach (var isle in ways[false]) isle.Activate();
        game.Run(seconds: 8);
        Assert.DoesNotContain("SE_PLY_WARP_ARK", game.Sounds);
        // The two points lie 1.5 m before and behind the gate, in its own space. A complete path
        // between them while it is shut must lead round it.
        foreach (var gate in ways[true])
            Assert.False(Leads(gate.Transform.PointToWorld(new(0, 0, -1.5f)), gate.Transform.PointToWorld(new(0, 0, 1.5f))), $"One can walk round {gate.Object}, {gate.Transform.LocalPosition}");

        foreach (var area in areas) area.ClearArea();
        game.Run(seconds: 4);

        // The goal is added as a last entry, so starts has one more than areas and i + 1 is valid
        // for the last area too.
        Transform[] starts = [.. areas.Select(a => a._PartnerStartPoint!), game.Object("Goal").Transform];
        for (var i = 0; i < areas.Length; i++)
        {
            var (start, end) = (starts[i].Position, starts[i + 1].Position);
            foreach (var place in new[] { areas[i]._PlayerStartPoint!, starts[i], areas[i]._FettersStartPoint! })
                Assert.True(NavMeshUtils.HasNavMesh(place.Position, out _, Ground), $"{place.Object} is not on the ground");
            var lift = areas[i].Object.GetBelow<Elevator>();
            // The mesh does not have to join the two ends of a lift, so the way is checked in two
            // pieces: from the start to the cage, and from the upper landing to the next start.
            Assert.True(lift == null ? Leads(start, end) : Leads(start, lift._CageObject.Transform.Position) && Leads(lift._UpLocator.Transform.Position, end),
                $"{areas[i].Object}: no way for the partner");

            var mobs = areas[i].Object.Transform.Find("Mobs")!;
            Assert.True(mobs.Children.Count == 4 && mobs.Children.All(m => Leads(start, m.Position)), $"{areas[i].Object}: no room for mobs");
        }
        Assert.Empty(game.Errors);
    }

    static bool Leads(Vector3 from, Vector3 to)
    {
        // A path that ends short of its goal is no way, hence the check of the status besides the
        // result.
        var path = new NavPath();
        return NavMeshUtils.CalculatePath(from, to, Ground, path) && path.Status == NavPathStatus.Complete;
    }

    [Fact]
    public void Maps_have_two_secret_points_and_lead_on()
    {
        // Maps with the same start map count as one. Together they must hold ids 1 and 2 exactly
        // once, so 1, 1, 2 fails as much as a missing 2.
        foreach (var parts in Recipes.All.GroupBy(r => Tables.Get<MapSO>("maps").Get(r.Id).StartMapId))
        {
            var found = new List<int>();
            foreach (var part in parts)
            {
                using var game = GameDriver.Enter(part.Id);
                found.AddRange(game.All<SecretPoint>().Select(s => s.ID));
            }
            Assert.True(found.Order().SequenceEqual([1, 2]), $"{parts.Key}: {string.Join(", ", found)}");
        }
    }

    [Fact]
    public void Warp_stones_are_awake_for_those_who_can_walk_to_them()
    {
        using var game = GameDriver.Enter("Ch3_Map2");
        var area = Map.Current!._Areas[1].Transform;
        WarpStone below = game.The<WarpStone>("WarpStone"), onNeedle = game.The<WarpStone>("StoneBack");
        Vector3 court = area.PointToWorld(new(0, 0, 9)), needle = below._PlayerLocator.Position, tower = area.PointToWorld(new(4, 8, 30));
        // From the court only the lower stone is awake, from the needle only the one up there, and
        // from the tower neither.
        foreach (var (place, isBelow, isOnNeedle) in new[] { (court, true, false), (needle, false, true), (tower, false, false) })
        {
            Player.Instance.WarpTo(place, Quaternion.Identity);
            game.Run(seconds: 0.5f);
            Assert.Equal((isBelow, isOnNeedle), (below.IsEnabled, onNeedle.IsEnabled));
        }
    }

    [Fact]
    public void Fetters_do_not_hang_in_the_air_when_their_isle_moves_away()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var (isle, fetters) = (game.The<FloatingIsland>(), Partner.Instance.Fetters!);
        // The fetters must be left to physics, or they would stay where they are put whether the
        // isle is there or not.
        fetters.SetEnableKinematic(false);
        fetters.Transform.Position = isle.Transform.Position + Vector3.UnitY * 0.3f;
        game.Run(seconds: 2);
        // The height is taken once they have come to rest on the isle, so the drop of 8 m is
        // measured from there.
        var height = fetters.Transform.Position.Y;
        isle.Get<GimmickActivator>()!.Activate();
        game.RunUntil(() => fetters.Transform.Position.Y < height - 8, seconds: 5);
    }

    [Fact]
    public void What_falls_into_the_mist_or_behind_a_door_comes_back()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var crates = new[] { game.Object("Crate").Transform, game.Object("HighCrate").Transform };
        Vector3[] homes = [.. crates.Select(c => c.Position)];
        var fetters = Partner.Instance.Fetters!;
        // One crate goes far out to the side and the other low down near z = 31; the fetters are
        // then put in similar places, one after the other.
        crates[0].Position = new Vector3(40, 0, 10);
        crates[1].Position = new Vector3(3, -2.4f, 31);
        foreach (var place in new Vector3[] { new(40, 0, 0), new(-3, -2.2f, 31) })
        {
            fetters.SetEnableKinematic(false);
            fetters.Transform.Position = place;
            game.Run(seconds: 10);
            Assert.InRange(Vector3.Distance(Partner.Instance.Transform.Position, fetters.Transform.Position), 0.5f, 2);
        }
        // The crates are checked last, after both runs of 10 seconds, and must be within 0.3 m of
        // where they began.
        for (var i = 0; i < crates.Length; i++) Assert.InRange(Vector3.Distance(homes[i], crates[i].Position), 0, 0.3f);
    }

    [Fact]
    public void What_lies_unseen_at_the_far_foot_of_a_wall_comes_back()
    {
        using var game = GameDriver.Enter("Ch3_Map2");
        var (area, crate, partner) = (game.Object("Area2").Transform, game.Object("FarCrate").Transform, Partner.Instance);
        var home = crate.Position;
        crate.Position = area.PointToWorld(new(7.4f, 0.3f, 25));
        // The partner stands at z = 20 in the area and the fetters are put at z = 24.1, so a value
        // below 23 later shows that they have come back to the near side.
        partner.Teleport(area.PointToWorld(new(0, 0, 20)), Quaternion.Identity, area.PointToWorld(new(2.2f, 0.1f, 24.1f)), Quaternion.Identity);
        game.Run(seconds: 12);
        Assert.InRange(Vector3.Distance(home, crate.Position), 0, 0.3f);
        Assert.True(area.PointToLocal(partner.Fetters!.Transform.Position).Z < 23);
        game.Run(seconds: 12);
        // Over the second 12 seconds the sound must not come again, so the fetters are fetched
        // once and not over and over.
        Assert.Single(game.Sounds, s => s == "SE_PLY_WARP_ARK");
    }
}
