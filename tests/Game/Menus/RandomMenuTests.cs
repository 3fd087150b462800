namespace Tests;

/// <summary>Random clicks through all menus, with map clears, deaths and kills of the process in between.</summary>
public sealed class RandomMenuTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void No_path_ends_frozen_or_files_a_result_under_the_wrong_map(int seed)
    {
        var random = new Random(seed);
        ReplaceMaps();
        for (var actions = RunLength.Of(brief: 150, full: 1500); actions > 0; actions--)
        {
            if (random.Next(30) == 0)
            {
                _game.Step(random.Next(90)).Kill();
                ReplaceMaps();
            }
            _game.Run(seconds: random.NextSingle() * 0.5f);
            _game.RunUntil(() => IsInPlay() || ReachableButtons().Count > 0, seconds: 20);
            Assert.Equal(Player.Instance._PlayerOption.IsOpen(), Framework.Instance.IsPause());
            foreach (var slot in SaveDataManager.Instance.UserDataList)
                if (slot.TempClearInfo is { } result) Assert.Equal(ScoreOf(slot.CurrentStartMap), result.Score);

            if (IsInPlay()) Play(random);
            else if (random.Next(10) == 0) MenuBack.TryGoBack();
            else if (ReachableButtons() is var buttons) buttons[random.Next(buttons.Count)].OnButtonRelease();
        }
    }

    /// <summary>Every map has a score of its own, by which a result shows where it came from.</summary>
    static int ScoreOf(string mapId) => mapId[2] * 100 + mapId[^1];

    static bool IsInPlay() => !GameManager.Instance.IsLoading && !ScreenFade.IsPlaying() && !Player.Instance._PlayerOption.IsOpen()
        && Player.Instance.CurrentHandType == Player.HandType.HandDevice;

    /// <summary>Replaces the story's maps by empty ones, which load at once.</summary>
    static void ReplaceMaps()
    {
        var maps = Tables.Get<MapSO>("maps").List.Where(map => map.IsIngameMap()).Select(map => map.Id);
        foreach (var id in (string[])[.. maps, Const.OpeningMapID, Const.EndingMapID, Const.CreditMapID])
            Catalogue.ReplaceScene(id, TestMaps.BuildEmpty);
    }

    static void Play(Random random)
    {
        var map = Map.Current!;
        if (map.MapID == Const.OpeningMapID) Change(Const.FirstMapID, 0);
        else if (map.MapID == Const.EndingMapID) Change(Const.ClearMapID, GameManager.MapChangeOption.ResultFromPrevious);
        else if (!map.IsIngame()) Change(Const.MainMapID, 0);
        else if (random.Next(4) == 0) Player.Instance.OpenPlayerOption();
        else if (random.Next(5) == 0) Change(Const.GameOverMapID, 0);
        else
        {
            var next = map.MapID switch { Const.LastMapID => Const.EndingMapID, Const.FirstMapID => "Ch1_Map2", _ => Const.LastMapID };
            SaveDataManager.Instance.GetCurrentUserData()!.SetTempClearInfo(next, map.CurrentRun, ScoreOf(map.MapID), 1);
            Change(next, next == Const.EndingMapID ? GameManager.MapChangeOption.HoldResultToNext : GameManager.MapChangeOption.Result);
        }

        static void Change(string id, GameManager.MapChangeOption option) =>
            GameManager.Instance.ChangeMap(id, option: option);
    }

    /// <summary>The buttons that a pointer from the eyes can click, except those that leave the menus for good.</summary>
    List<VRUIButton> ReachableButtons()
    {
        var eyes = Devices.Space!.Head!.Position;
        if (Player.Instance.CurrentHandType != Player.HandType.MenuHand || ScreenFade.Instance.CurrentColor.A > 0.9f) return [];
        return _game.All<VRUIButton>().FindAll(button => button is { Object.Active: true, IsEnabled: true, Name: not ("Quit" or "Course") }
            && Physics.Ray(eyes, (button.Transform.Position - eyes).Normalized(), out var hit, 10, 1 << Const.LayerUI)
            && hit.Collider!.Object == button.Object);
    }
}
