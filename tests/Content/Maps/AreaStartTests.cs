namespace Tests;

/// <summary>A player can take his time at the start of an area, where a saved game also resumes.</summary>
public sealed class AreaStartTests
{
    [Theory]
    [MemberData(nameof(MapLayoutTests.Maps), MemberType = typeof(MapLayoutTests))]
    public void No_mob_notices_anybody_who_stays_at_a_start(string map)
    {
        const int Seconds = 40;
        using var game = GameDriver.Enter(map);
        var areas = Map.Current!._Areas.Where(area => area.MapID == "").ToList();
        foreach (var area in areas)
        {
            area.JumpTo();
            for (var time = 0; time < Seconds; time++)
                Assert.DoesNotContain(game.Run(seconds: 1).All<Mob>(), mob => mob.Object.Active && mob.AI.Perception.Target != null);
            area.ClearArea();
            foreach (var spawner in area.Object.GetAll<MobSpawner>()) spawner.Object.SetActive(false);
        }
    }
}
