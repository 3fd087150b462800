using Content;

namespace Tests;

/// <summary>Kills the process between a boss's last hit and the next map, and continues the saved game.</summary>
public sealed class VictoryTests
{
    public static TheoryData<string, float> Moments
    {
        get
        {
            var moments = new TheoryData<string, float>();
            foreach (var recipe in MapRecipes.All.Where(r => r.IsBossMap))
            {
                moments.Add(recipe.Id, 0);
                // From the death over the scene after it and the result room into the next map.
                if (recipe.Id != "Ch1_Map4" && !RunLength.IsLong) continue;
                for (var seconds = 3.5f; seconds < 35; seconds += RunLength.IsLong ? 0.7f : 3.5f) moments.Add(recipe.Id, seconds);
            }
            return moments;
        }
    }

    [Theory]
    [MemberData(nameof(Moments))]
    public void A_beaten_boss_stays_beaten(string map, float secondsAfterLastHit)
    {
        var recipe = MapRecipes.All.First(r => r.Id == map);
        var next = map == Const.LastMapID ? Const.EndingMapID : MapRecipes.NextMapId(recipe);
        using var game = GameDriver.Enter(map);
        game.UseDesktopControls();
        var boss = BossTactic.For(recipe).Join(game).Boss;
        if (boss is BossRival rival) rival.ForcedKill();
        else boss.Damage(boss.HitPoint);
        game.Step();
        for (var left = secondsAfterLastHit; left > 0; left -= 0.5f) ChooseNext(game).Run(MathF.Min(left, 0.5f));

        game.Kill().ContinueFirstSlot(map);
        game.RunUntil(() => ChooseNext(game).The<GameManager>().CurrentMapData?.Id == next, seconds: 60);
        // The ending comes before the result of the last map.
        if (next != Const.EndingMapID) Assert.True(SaveDataManager.Instance.UserDataList[0].MapRecords.ContainsKey(map));
    }

    static GameDriver ChooseNext(GameDriver game)
    {
        if (game.The<MapResultRoom>() is { Object.Active: true, IsResultFinished: false } room) room.OnNextPressed();
        return game;
    }
}
