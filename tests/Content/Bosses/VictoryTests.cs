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

    [Theory]
    [InlineData(MenuDevice.Mouse)]
    [InlineData(MenuDevice.Gamepad)]
    [InlineData(MenuDevice.Hands)]
    public void Who_leaves_during_the_scene_after_the_fight_returns_to_that_scene(MenuDevice device)
    {
        using var game = GameDriver.Enter("Ch1_Map4");
        game.LeftHand.AimAt("SafePoint");
        var player = new MenuPlayer(game, device);
        game.RunUntil(() => game.Object("Entrance").Get<EventSpot>()!.IsStarted).Step(frames: 3);
        game.Object("Entrance").Get<EventSpot>()!.SkipEvent();
        var boss = game.The<BossBase>();
        game.RunUntil(() => boss.State == BossBase.BossState.Aggressive, seconds: 40);
        boss.Damage(boss.HitPoint);
        game.RunUntil(() => game.Object("Victory").Get<EventSpot>()!.IsStarted, seconds: 40).Run(seconds: 2);

        player.Escape().Click("Ingame/Title", "ConfirmTitle/Title");
        game.RunUntil(() => Map.Current?.MapID == Const.MainMapID).Arrive();
        player.ReachTitle().Click("Buttons/Start", "DifficultyPrompt/Normal");
        game.RunUntil(() => Map.Current?.MapID == "Ch1_Map4").Arrive().Run(seconds: 2);
        Assert.True(game.Object("Victory").Get<EventSpot>()!.IsStarted);
        game.RunUntil(() => game.The<MapResultRoom>().Object.Active, seconds: 40);
    }

    [Fact]
    public void The_red_corners_of_a_wounded_winner_fade_while_the_boss_collapses()
    {
        using var game = GameDriver.Enter("Ch1_Map4");
        var boss = BossTactic.For(Chapter1Map4.Recipe).Join(game).Boss;
        float ShownHealth() => Player.Instance.EyeEffect._EyeEffectAnimator!.GetFloat("PlayerHP");
        Player.Instance.DamagePlayer(80, HealthSystem.DamageSource.Boss);
        game.Run(seconds: 0.5f);
        Assert.InRange(ShownHealth(), 0, 0.5f);
        boss.Damage(boss.HitPoint);
        game.Run(seconds: 1);
        Assert.Equal(1, ShownHealth());
    }

    static GameDriver ChooseNext(GameDriver game)
    {
        if (game.The<MapResultRoom>() is { Object.Active: true, IsResultFinished: false } room) room.OnNextPressed();
        return game;
    }
}
