namespace Tests;

public class MagnetHelpTests
{
    static bool IsOpen => Player.Instance._PlayerOption.IsOpen();

    [Fact]
    public void The_magnets_help_opens_once_for_a_newcomer_who_has_caught_nothing()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        game.Run(seconds: 80);
        Assert.False(IsOpen);
        game.RunUntil(() => IsOpen, seconds: 40).Run(seconds: 1);
        Assert.Equal(PlayerOption.OptionMode.MagnetTutorial, Player.Instance._PlayerOption.SelectMode);
        Player.Instance._PlayerOption.Close(forcedClose: true);
        game.Run(seconds: 120);
        Assert.False(IsOpen);
    }

    [Fact]
    public void It_stays_shut_for_a_player_who_has_caught_something()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        game.RightHand.Hold(Button.Grip).AimAt("Fetters").Hold(Button.Trigger);
        game.Run(seconds: 1);
        Assert.True(Partner.Instance.Fetters.Grabbable.IsBeingGrabbed);
        game.RightHand.Release(Button.Trigger);
        game.Run(seconds: 120);
        Assert.False(IsOpen);
    }

    /// <summary>He has caught what it takes to get there, and may then play without the magnet for a while.</summary>
    [Fact]
    public void It_stays_shut_for_a_player_who_resumes_behind_the_yard()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        Map.Current!._Areas[1].JumpTo();
        game.Run(seconds: 120);
        Assert.False(IsOpen);
    }
}
