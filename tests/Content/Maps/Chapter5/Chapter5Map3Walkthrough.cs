namespace Tests;

public sealed class Chapter5Map3Walkthrough() : Walkthrough(Chapter5Map3.Recipe, Entrance, Maze, Tower)
{
    static void Entrance(ScriptedPlayer player)
    {
        player.Use("Rod");
        player.GoTo("PlayerStart", ahead: 14);
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", right: -1, ahead: 7);
        player.PullIn("Fetters");
        player.GoTo("PlayerStart", ahead: 15);
        player.GoToNextArea();
    }

    static void Maze(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 2, ahead: 4);
        player.Use("FirstRod");
        player.PullIn("Fetters");
        player.GoTo("PlayerStart", right: 7, ahead: 12);
        player.PutDown("PlayerStart", right: 4, ahead: 14);
        player.Use("SecondRod");
        player.GoTo("PlayerStart", right: -6, ahead: 15);

        var post = player.Find("FitfulPost").Get<ElectricDischarger>()!;
        var timer = player.Find("SparkTimer").Get<StateMachine>()!;
        player.Wait(() => !post.IsDischarging);
        player.Wait(() => post.IsDischarging);
        Assert.NotEqual("Drained", timer.ActiveState);
        player.Use("ThirdRod");
        player.Wait(() => !timer.Object.Active, seconds: 5);
        player.GoTo("PlayerStart", right: -7, ahead: 22);
        player.Fight();
        player.GoTo("PlayerStart", right: -7, ahead: 15);
        player.PullIn("Fetters");
        player.GoTo("PlayerStart", right: -7, ahead: 23);
        player.GoToNextArea();
    }

    static void Tower(ScriptedPlayer player)
    {
        var gate = player.Find("LightningGate").Get<StateMachine>()!;
        var post = player.Find("LightningPost").Get<ElectricDischarger>()!;
        // Also in a resumed game, only this area's post still holds a charge.
        player.Wait(seconds: 1);
        Assert.Equal([post], Map.Current!.Object.GetAll<ElectricDischarger>().Where(p => p.IsDischarging));
        player.GoTo("Lift", ahead: -7);
        player.PutDown("Lift", right: 1, ahead: -4);
        player.GoTo("Charger", ahead: -4);
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("Lift", right: -2, ahead: -7);

        // The mistake that most players make: the lift is dead until the post has recharged.
        player.Use("Rod");
        player.Wait(() => !post.IsDischarging, seconds: 5);
        player.PullIn("Fetters");
        player.BoardLift();
        var ground = Player.Instance.Transform.Position.Y;
        player.Wait(() => Player.Instance.Transform.Position.Y > ground + 4, seconds: 20);
        Assert.True(post.IsDischarging);
        player.Wait(seconds: 3);

        player.GoTo("Goal", ahead: 13);
        player.Use("Rod");
        player.Wait(() => gate.ActiveState == "On", seconds: 5);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }
}
