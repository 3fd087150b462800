/*
 * Puts the player into his ring at the goal and the partner a chosen distance away, then checks
 * which reminder shows: her spoken line, the key hint or neither. ArriveAtGoal brings a map into
 * the state in which its goal is open, and LeavePartner then places the two; it needs the
 * HoldHandStage of that same game. The tests that walk or carry use a GoalYard and its bot
 * instead. Shows and IsMarked read the outcome from the texts on screen and from the marker at the
 * drop target.
 */
namespace Tests;

/// <summary>Whoever comes to a goal without setting the partner's ball down there is told where it belongs.</summary>
public sealed class GoalReminderTests
{
    /// <summary>
    /// Shows compares only beginnings, so these need not be the whole texts.
    /// </summary>
    const string HerLine = "Set my fetters down under the golden arrows.", Hint = "Carry her ball to the golden arrows";

    public static TheoryData<string> MapsWithGoal =>
        [.. MapRecipes.All.Where(recipe => recipe is { IsBossMap: false, IsFirstHalf: false }).Select(recipe => recipe.Id)];

    [Theory]
    [MemberData(nameof(MapsWithGoal))]
    public void She_says_so_if_she_is_near_and_otherwise_a_key_hint_does(string map)
    {
        using var game = ArriveAtGoal(map);
        var stage = game.The<HoldHandStage>();
        // The far case runs first: at 15 m the hint must appear, and at 3.5 m, in the same game,
        // her line.
        foreach (var (metres, text) in ((float, string)[])[(15, Hint), (3.5f, HerLine)])
        {
            LeavePartner(stage, metres);
            game.RunUntil(() => Shows(game, text), seconds: 9, text);
            Assert.True(IsMarked(stage));
        }
        var fetters = Partner.Instance.Fetters;
        // The ball is released just above its stand and made non-kinematic, so physics lets it
        // drop into place.
        fetters.Transform.Position = stage._FettersStand.Position + Vector3.UnitY * 0.3f;
        fetters.SetEnableKinematic(false);
        // The marker going out shows that the ball was accepted; the texts get another 0.2 seconds
        // to disappear.
        game.RunUntil(() => !IsMarked(stage), seconds: 1).Run(seconds: 0.2f);
        Assert.False(Shows(game, HerLine) || Shows(game, Hint));
    }

    [Fact]
    public void Whoever_goes_on_looking_round_there_hears_it_ever_less_often()
    {
        using var game = ArriveAtGoal("Ch1_Map1");
        LeavePartner(game.The<HoldHandStage>(), metres: 3.5f);
        int TimesSaid() => game.Sounds.Count(id => id == "VO_P0001_HintGoal_01");
        game.Run(seconds: 60);
        var timesSaid = TimesSaid();
        // Two to four times in the first minute, then one to three in the next two minutes: at
        // least 2 a minute falls to at most 1.5, so the ranges prove the slowing down.
        Assert.InRange(timesSaid, 2, 4);
        game.Run(seconds: 120);
        Assert.InRange(TimesSaid() - timesSaid, 1, 3);
    }

    [Fact]
    public void Whoever_turns_back_for_her_at_once_can_still_read_it()
    {
        using var yard = new GoalYard();
        yard.Bot.GoTo("Goal", ahead: 5);
        yard.Game.RunUntil(() => Shows(yard.Game, HerLine), seconds: 6);
        // He is now sent to 7.5 instead of 5, and her line must still be on screen when he gets
        // there.
        yard.Bot.GoTo("Goal", ahead: 7.5f);
        Assert.True(Shows(yard.Game, HerLine));
    }

    [Fact]
    public void A_hint_of_the_map_that_has_just_said_it_is_enough()
    {
        using var yard = new GoalYard();
        // The assertion matters: if this line were not spoken, the single sound counted below
        // could be the goal's own reminder.
        Assert.True(PartnerLines.SayInBackground("VO_P0001_HintGoal", PartnerLines.Advice(ScreenText.Always)));
        yard.Bot.GoTo("Goal", ahead: 5);
        yard.Game.Run(seconds: 5);
        Assert.Single(yard.Game.Sounds, "VO_P0001_HintGoal_01");
    }

    [Fact]
    public void Thrown_into_the_void_she_says_so_when_she_is_back()
    {
        using var game = ArriveAtGoal("Ch2_Map2");
        LeavePartner(game.The<HoldHandStage>(), metres: 3.5f);
        game.Run(seconds: 2);
        Partner.Instance.Fetters.Transform.Position -= Vector3.UnitY * 20;
        // The order counts: her call after the fall has to show first, and only then is the
        // reminder awaited.
        game.RunUntil(() => Shows(game, "I'm over here!"), seconds: 5).RunUntil(() => Shows(game, HerLine), seconds: 9);
    }

    [Fact]
    public void F_and_she_say_so_while_he_carries_her_until_she_is_set_down()
    {
        using var yard = new GoalYard();
        yard.Bot.PullIn("Fetters");
        yard.Bot.GoTo("Goal", ahead: 3.7f);
        // Pressing F must bring the hint within a second, while her own line may take up to six
        // more.
        yard.Game.Press(KeyCode.F).RunUntil(() => Shows(yard.Game, Hint), seconds: 1);
        yard.Game.RunUntil(() => Shows(yard.Game, HerLine), seconds: 6);
        yard.Bot.PutDown("Goal");
        yard.Bot.Wait(() => !Shows(yard.Game, HerLine) && !Shows(yard.Game, Hint), 0.5f);
    }

    static GameDriver ArriveAtGoal(string map)
    {
        var game = GameDriver.Enter(map);
        game.UseDesktopControls();
        var areas = Map.Current!._Areas;
        // Jumps to the last area first, then clears all of them, so that whatever hangs on
        // clearing an earlier area happens too.
        areas[^1].JumpTo();
        foreach (var area in areas) area.ClearArea();
        var stage = game.The<HoldHandStage>();
        // Clearing may have activated the stand already, and then it is not activated again.
        if (!stage.IsStandActive) stage.Activate(true);
        // Until the gates are open and the ferries have docked.
        return game.Run(seconds: 8);
    }

    /// <summary>Puts her on the nearest ground so far away to which one can walk, and the player into his ring.</summary>
    static void LeavePartner(HoldHandStage stage, float metres)
    {
        var ground = FindGround();
        // She faces away from the goal, since the direction runs from the stage to her ground.
        Partner.Instance.Teleport(ground, Maths.LookRotation((ground - stage.Transform.Position).Flat()));
        Player.Instance.WarpTo(stage._PlayerStand.Position, Maths.LookRotation(-stage.Transform.Forward));

        Vector3 FindGround()
        {
            var (filter, path) = (Player.Instance.NavMeshQueryFilter, new NavPath());
            // Tries 15 rings, each a metre wider, in 72 directions of 5 degrees, and takes the
            // first hit that passes all tests, so nearer ground wins.
            for (var distance = metres; distance < metres + 15; distance++)
                for (var yaw = 90; yaw < 450; yaw += 5)
                    if (NavMesh.Sample(stage.Transform.PointToWorld(Maths.Polar(yaw, distance)), 3, filter, out var hit)
                        && Vector3.Distance(hit.Position, stage.Transform.Position) > metres - 0.5f
                        && NavMeshUtils.IsReachable(stage._PlayerStand.Position, hit.Position, filter, path)) return hit.Position;
            throw new InvalidOperationException($"One can't go {metres} m away from the goal.");
        }
    }

    static bool Shows(GameDriver game, string text) => game.Texts.Any(shown => shown.StartsWith(text, StringComparison.Ordinal));
    static bool IsMarked(HoldHandStage stage) => stage.Object.GetInChildren<DropTarget>()!.Object.GetInChildren<MeshRenderer>()!.Enabled;
}
