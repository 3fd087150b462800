namespace Tests;

public sealed class Chapter4Map1Walkthrough() : Walkthrough(Chapter4Map1.Recipe, HedgeFork, HiddenLamps, Arbour)
{
    static void HedgeFork(ScriptedPlayer player)
    {
        player.PullIn("Fetters");
        Answer(player, "QuestionSeal", yes: true);
        player.GoTo("Charger", right: 2, ahead: -2);
        player.Use("Charger");
        player.GoTo("Junction");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("Junction");
        player.GoTo("LeftPath", ahead: 7);
        player.GoTo("LeftPath", ahead: -7);
        player.PullIn("Fetters");
        player.GoTo("LeftPath", ahead: 8);
        player.GoTo("Junction");
        player.GoToNextArea();
    }

    static void HiddenLamps(ScriptedPlayer player)
    {
        // A wrong answer can be taken back.
        Answer(player, "RightQuestion", yes: true);
        player.GoTo("Charger", ahead: -3);
        player.Use("Charger");
        player.GoTo("RightLampView", right: 2, ahead: 5.5f);
        player.GoTo("RightLampView");
        player.Use("SecretTarget");
        player.GoTo("RightLampView", right: 2, ahead: 5.5f);
        player.GoTo("Charger", right: -0.8f, ahead: -2);
        player.GoTo("PlayerStart", ahead: 5);
        player.PullIn("Fetters");
        Answer(player, "LeftQuestion", yes: true);
        player.PullIn("Fetters");
        Answer(player, "RightQuestion", yes: false);
        player.PullIn("Fetters");
        player.GoTo("Exit", ahead: -6);
        player.GoToNextArea();
    }

    static void Arbour(ScriptedPlayer player)
    {
        Answer(player, "QuestionSeal", yes: false);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    static void Answer(ScriptedPlayer player, string seal, bool yes)
    {
        player.GoTo(seal, ahead: -3.6f);
        player.PutDown(seal);
        player.Answer(yes);
    }
}
