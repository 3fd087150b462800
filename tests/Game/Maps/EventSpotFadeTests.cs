namespace Tests;

public class EventSpotFadeTests
{
    [Fact]
    public void Skipping_without_a_skip_fade_leaves_an_unrelated_fade_alone()
    {
        using var game = Gym.Play(scene => scene.Create("Spot", o =>
            o.Add(new EventSpot { _EventFSM = o.Child("Story").Add<StateMachine>(), _UseSkipFade = false })));
        var spot = game.The<EventSpot>();
        spot.StartEvent(restart: false);
        game.RunUntil(() => spot._EventFSM.Object.Active && !ScreenFade.IsPlaying());

        ScreenFade.Play(Color.Black, duration: 0.5f, handle: 0);
        spot.SkipEvent();
        game.Run(seconds: 1);
        Assert.False(spot.IsRunning);
        Assert.Equal(Color.Black, ScreenFade.Instance.CurrentColor);
    }
}
