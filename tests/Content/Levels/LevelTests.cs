using Content;

namespace Tests;

/// <summary>What every map must keep, and each of them played to its end.</summary>
public class LevelTests
{
    static readonly NavFilter Ground = new(NavMesh.Walkable, 0);

    public static TheoryData<string> Maps => [.. Recipes.All.Select(r => r.Id)];

    /// <summary>Opens all ways as for a saved game that goes on behind them, and follows the partner from area to area, on foot and by lift.</summary>
    [Theory]
    [MemberData(nameof(Maps))]
    public void The_partner_gets_everywhere_and_four_mobs_have_room(string id)
    {
        using var game = GameDriver.Enter(id);
        var areas = Map.Current!._Areas.Where(a => a.MapID == "").ToArray();
        foreach (var area in areas) area.ClearArea();
        game.Run(seconds: 12);

        Transform[] starts = [.. areas.Select(a => a._PartnerStartPoint!), game.Object("Goal").Transform];
        for (var i = 0; i < areas.Length; i++)
        {
            var (start, end) = (starts[i].Position, starts[i + 1].Position);
            foreach (var place in new[] { areas[i]._PlayerStartPoint!, starts[i], areas[i]._FettersStartPoint! })
                Assert.True(NavMeshUtils.HasNavMesh(place.Position, out _, Ground), $"{place.Object} is not on the ground");
            var lift = areas[i].Object.GetBelow<Elevator>();
            Assert.True(lift == null ? Leads(start, end) : Leads(start, lift._CageObject.Transform.Position) && Leads(lift._UpLocator.Transform.Position, end),
                $"{areas[i].Object}: no way for the partner");

            var mobs = areas[i].Object.Transform.Find("Mobs")!;
            Assert.True(mobs.Children.Count == 4 && mobs.Children.All(m => Leads(start, m.Position)), $"{areas[i].Object}: no room for mobs");
        }
        Assert.Empty(game.Errors);
    }

    static bool Leads(Vector3 from, Vector3 to)
    {
        var path = new NavPath();
        return NavMeshUtils.CalculatePath(from, to, Ground, path) && path.Status == NavPathStatus.Complete;
    }

    [Fact]
    public void Maps_have_two_secret_points_and_lead_on()
    {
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
    public void What_falls_into_the_mist_or_behind_a_door_comes_back()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var crates = new[] { game.Object("Crate").Transform, game.Object("HighCrate").Transform };
        Vector3[] homes = [.. crates.Select(c => c.Position)];
        var fetters = Partner.Instance.Fetters!;
        crates[0].Position = new Vector3(40, 0, 10);
        crates[1].Position = new Vector3(0, -2, 35);
        fetters.SetEnableKinematic(false);
        fetters.Transform.Position = new Vector3(40, 0, 0);
        game.Run(seconds: 6);
        for (var i = 0; i < crates.Length; i++) Assert.InRange(Vector3.Distance(homes[i], crates[i].Position), 0, 0.3f);
        Assert.InRange(Vector3.Distance(Partner.Instance.Transform.Position, fetters.Transform.Position), 0.5f, 2);
    }
}
