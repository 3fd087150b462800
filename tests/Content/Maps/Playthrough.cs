namespace Tests;

public enum ControlScheme { Headset, Desktop, DesktopWarp }

/// <summary>A game, booted to the title, and the scripted player who plays walkthroughs in it.</summary>
sealed class Playthrough : IDisposable
{
    readonly ControlScheme _controls;
    readonly uint _seed;
    readonly bool _isBeginner;
    readonly SecretWatch _secrets;

    /// <summary>The secret points placed in the scenes played since the last result room.</summary>
    int _secretPointCount;

    public Playthrough(ControlScheme controls, uint seed = 1, bool isBeginner = false)
    {
        _controls = controls;
        _seed = seed;
        _isBeginner = isBeginner;
        Game = GameDriver.Boot(seed).FailOnWarnings();
        // Of two talks that come due together, one gives way with this warning and is tried again.
        Game.Expect("が開始できませんでした");
        Bot = CreatePlayer();
        Game.Stepped += new TextWatch(Game).Check;
        Game.Stepped += new ClickWatch().Check;
        _secrets = new SecretWatch(Game);
        Game.Stepped += () =>
        {
            if (!Bot.IsSeekingSecret) _secrets.Check();
        };
    }

    public GameDriver Game { get; }
    public ScriptedPlayer Bot { get; private set; }

    public void Dispose() => Game.Dispose();

    /// <summary>Reaches the title and presses Start.</summary>
    public void PressStart()
    {
        MenuPlayer.ReachTitle(Game, Bot.Choose);
        Bot.Choose("TitlePage/Buttons/Start");
    }

    public void WaitForMap(string id) =>
        Game.RunUntil(() => Map.Current?.MapID == id, seconds: 30, $"Map.Current?.MapID == {id}").Arrive();

    /// <summary>Waits for a map to load, plays it and its result room, and waits for the next map.</summary>
    /// <param name="restarts">Whether the game is killed at the start of each later area, and continued from its save.</param>
    public void Play(Walkthrough walkthrough, bool restarts = false)
    {
        var recipe = walkthrough.Recipe;
        Assert.Equal(recipe.Areas.Length, walkthrough.Areas.Length);
        WaitForMap(recipe.Id);
        _secretPointCount += Game.All<SecretPoint>().Count;
        for (var i = 0; i < recipe.Areas.Length; i++)
        {
            Bot.Area = $"Area{recipe.FirstAreaId + i}";
            if (restarts && i > 0) KillAndContinue(recipe.Id);
            walkthrough.Areas[i](Bot);
        }
        _secrets.AssertSeen();
        if (recipe.Id == Const.LastMapID) WatchEnding();
        if (!recipe.IsFirstHalf)
        {
            AssertPerfectResult();
            _secretPointCount = 0;
            Bot.Choose("MapResultRoom/Board/Next");
        }
        WaitForMap(MapRecipes.NextMapId(recipe));
    }

    ScriptedPlayer CreatePlayer() => _controls switch
    {
        ControlScheme.Headset => new HeadsetScriptedPlayer(Game) { Seed = _seed, IsBeginner = _isBeginner },
        ControlScheme.Desktop => new DesktopScriptedPlayer(Game) { Seed = _seed, IsBeginner = _isBeginner },
        _ => new WarpScriptedPlayer(Game) { Seed = _seed, IsBeginner = _isBeginner },
    };

    /// <summary>The last map's result is held back until the ending has played.</summary>
    void WatchEnding()
    {
        WaitForMap(Const.EndingMapID);
        Game.RunUntil(() => GameManager.Instance.IsLoading, seconds: 90);
    }

    void KillAndContinue(string mapId)
    {
        var area = Bot.Area;
        var wasCarrying = Partner.Instance.Fetters.Grabbable.IsBeingGrabbed;
        Game.Kill();
        Bot = CreatePlayer();
        PressStart();
        Bot.Choose("DifficultyPrompt/Normal");
        WaitForMap(mapId);
        Bot.Area = area;
        if (wasCarrying) Bot.PullIn("Fetters");
    }

    /// <summary>A walkthrough finds every secret point and is fast enough for the top rank.</summary>
    void AssertPerfectResult()
    {
        var room = Game.The<MapResultRoom>();
        Game.RunUntil(() => room.Object.Active && !ScreenFade.IsPlaying(), seconds: 20);
        var slot = SaveDataManager.Instance.GetCurrentUserData()!;
        var result = slot.TempClearInfo!;
        Assert.Equal((slot.TempCurrentMap, _secretPointCount, Const.MapRankMax), (slot.TempCurrentMap, result.SecretPoint, result.Rank));
        var map = GameManager.Instance.MapManager.GetMapDataByID(slot.TempCurrentMap!)!;
        map.GetScoreAndRankFromTime(result.ClearTimeMs, out var score, out _);
        Assert.Equal(MapSO.Data.GetFinalScore(score, result.SecretPoint, PlayerOptions.DifficultyMode.Normal), result.Score);
        Assert.Equal(PlayerPartnerBond.State.Normal, Player.Instance.PlayerPartnerBond!.CurrentState);
    }
}
