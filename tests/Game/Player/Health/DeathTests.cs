namespace Tests;

public sealed class DeathTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public void Dispose() => _game.Dispose();

    static bool IsDark => ScreenFade.Instance.CurrentColor == Color.Black;

    [Theory]
    [InlineData("partner", 1)]
    [InlineData("button", 1)]
    [InlineData("nobody", 5)]
    public void The_player_dies_after_the_partner_a_button_press_or_a_timeout(string after, float seconds)
    {
        _game.Run(seconds: 0.5f);
        Partner.Instance.Animator.Enabled = false;
        Player.Instance.DamagePlayer(100, HealthSystem.DamageSource.Boss);
        _game.Run(seconds: 1);
        if (after == "partner") Partner.Instance.CurrentModelBinding.AnimEventListener!.OnEvent("PlayerDeath");
        if (after == "button") _game.RightHand.Press(Button.One, frames: 1);
        _game.Run(seconds: seconds - 1 + 1.8f);
        Assert.False(IsDark);
        _game.Run(seconds: 0.3f);
        Assert.True(IsDark);

        _game.RunUntil(() => GameManager.Instance.CurrentMapData?.Id == "GameOver").Arrive();
        Assert.True(_game.Health.IsFullHealth && !IsDark);
        _game.RunUntil(() => _game.Machine("DeathFlow").ActiveState == "Watch", seconds: 1);
    }

    [Fact]
    public void The_game_over_room_opens_once_however_long_it_loads()
    {
        _game.Arrive().Health.Kill();
        _game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 30);
        _game.Machine("DeathFlow").SetState("Pause");
        var room = Map.Current;
        _game.Arrive().Run(seconds: 1);
        Assert.False(GameManager.Instance.IsLoading);
        Assert.Same(room, Map.Current);
    }
}
