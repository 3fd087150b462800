using Content;

namespace Tests;

/// <summary>The game as far as it goes, played from the title by somebody who has head and hands.</summary>
public class StoryTests
{
    [Fact]
    public void From_the_title_through_every_map_and_its_result()
    {
        using var game = GameDriver.Boot();
        var traveller = new Traveller(game);
        Press("Slot1/Sign/Open");
        foreach (var recipe in Recipes.All)
        {
            game.RunUntil(() => Map.Current?.MapID == recipe.Id, seconds: 30).Arrive();
            Ways.Play(recipe, traveller);
            if (recipe.IsFirstHalf) continue;

            var room = game.The<MapResultRoom>();
            game.RunUntil(() => room.Object.Active && !ScreenFade.IsPlaying(), seconds: 20);
            var slot = SaveDataManager.Instance.GetCurrentUserData()!;
            Assert.Equal((2, 3), (slot.TempClearInfo!.SecretPoint, slot.TempClearInfo.Rank));
            Press("Next");
        }
        game.RunUntil(() => Map.Current?.MapID == Recipes.All[^1].Next, seconds: 30).Arrive();
        Assert.Empty(game.Errors);

        void Press(string button)
        {
            game.RightHand.AimAt(button);
            game.Run(seconds: 0.5f);
            game.RightHand.Press(Button.Trigger);
        }
    }
}
