using static Game.Spirit;

namespace Tests;

public sealed class Chapter5Map4Walkthrough() : Walkthrough(Chapter5Map4.Recipe, Approach, Ring)
{
    static void Approach(ScriptedPlayer player)
    {
        player.Fight();
        player.Fight("Mobs/LastFight");
        player.GoTo("PlayerStart", ahead: 9);
        player.Use("WindCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", ahead: 9);
        ShootStrong(player, SpiritType.Earth, "Gong");
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void Ring(ScriptedPlayer player)
    {
        var cageLock = player.Find("CageLock").Get<StateMachine>()!;
        player.PutDown("PlayerStart", right: 2, ahead: 4);
        player.GoTo("CageScene");
        player.Wait(() => cageLock.ActiveState == "Wait0");
        Assert.False(Partner.Instance.Fetters.Grabbable.IsEnabled);
        player.Fight("FirstWave/Fight");

        player.GoTo("CageScene");
        player.Shoot("FireCharger", "CageLock/Target");
        player.Wait(seconds: 1);
        Assert.Equal("Wait0", cageLock.ActiveState);
        ShootStrong(player, SpiritType.Fire, "CageLock");
        ShootStrong(player, SpiritType.Earth, "CageLock");
        player.Fight("SecondWave/Fight");

        // Too slow for the last hit, so the one before has to be repeated.
        player.GoTo("CageScene");
        ShootStrong(player, SpiritType.Wind, "CageLock");
        player.Wait(seconds: 10);
        Assert.InRange(TicksShown(), 7, 10);
        player.Wait(() => cageLock.ActiveState == "Wait2", seconds: 11);
        Assert.Equal(0, TicksShown());
        ShootStrong(player, SpiritType.Wind, "CageLock");
        ShootStrong(player, SpiritType.Fire, "CageLock");
        Assert.Equal("Broken", cageLock.ActiveState);

        player.GoTo("CageScene", right: 4, ahead: 9);
        player.Use("EarthCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("CageScene", right: 4, ahead: 9);
        Assert.Equal("Said", player.StateOf("Talk"));
        player.PullIn("Fetters");
        player.FinishAtGoal();

        int TicksShown() => player.Find("Dial").GetAll<MeshRenderer>().Count(r => r.Object is { Name: "Tick", Active: true });
    }

    static void ShootStrong(ScriptedPlayer player, SpiritType element, string target) => player.Fight(target, human =>
    {
        var hasShot = human.Charge(element, isStrong: true) && human.Shoot(player.Find(target));
        human.Wait(seconds: 1.2f);
        return hasShot;
    });
}
