/*
 * Checks rules that depend on save data and on the running game: languages, the condition of the
 * other ending, clear time texts and the lookup of character parts. The test framework creates a
 * new instance for each test case, so each one gets a freshly booted game in _game, which Dispose
 * ends. The tests write to the save data or the map through the singletons and then ask the game's
 * helpers for the outcome.
 */
using Content;

namespace Tests;

public sealed class GameRulesTests : IDisposable
{
    readonly GameDriver _game =
        GameDriver.Scene("Boot").RunUntil(() => GameManager.IsExists && !GameManager.Instance.IsLoading, seconds: 30);

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The first restart keeps the chosen German, as the device's language is still the same. After
    /// the device changes to Korean, the restart replaces the system and subtitle language. The
    /// Japanese voice choice is dropped as well and becomes "en". The new device language is stored
    /// with the system data.
    /// </summary>
    [Fact]
    public void A_changed_device_language_overrides_the_chosen_languages()
    {
        var system = SaveDataManager.Instance.SystemData;
        system.SetSystemLanguage(Const.Language.de);
        system.SetVoiceLanguage(Const.VoiceLanguage.ja);
        SaveDataManager.Instance.SaveSystemData();
        Restart();
        Assert.Equal("de", LanguageManager.Instance.CurrentLanguage);

        Device.Language = DeviceLanguage.Korean;
        Restart();
        Assert.Equal("ko", LanguageManager.Instance.CurrentLanguage);
        Assert.Equal(Const.Language.ko, SubtitleManager.Instance.CurrentLanguage);
        Assert.Equal("en", SaveDataManager.Instance.SystemData.VoiceLanguage);
        Assert.Equal(DeviceLanguage.Korean, SaveDataManager.Instance.SystemData.DeviceSettingLanguage);

        void Restart()
        {
            var old = GameManager.Instance;
            SceneController.Instance.LoadSceneAsync("Game", new GameSceneDeliveryData("Main"));
            // The old manager still exists and is not loading right after the request, so without
            // the comparison the wait would end at once.
            _game.RunUntil(() => GameManager.IsExists && GameManager.Instance != old && !GameManager.Instance.IsLoading);
        }
    }

    /// <summary>
    /// Both conditions are needed: the full number of points without the costume fails, and so does
    /// one point less with it.
    /// </summary>
    [Theory]
    [InlineData(Const.AnotherEndConditionSecretPoint, false, false)]
    [InlineData(Const.AnotherEndConditionSecretPoint - 1, true, false)]
    [InlineData(Const.AnotherEndConditionSecretPoint, true, true)]
    public void The_alternative_ending_needs_secret_points_and_a_costume(int points, bool unlocked, bool other)
    {
        var saves = SaveDataManager.Instance;
        Assert.False(GameUtils.CheckAnotherEndingCondition());
        saves.CurrentSaveSlot = 0;
        var slot = saves.UserDataList[0];
        slot.CurrentStartMap = "Ch1_Map1";
        // The length of the array is what counts as points, so its zeros don't matter. The run
        // enters the records only when the temporary result is confirmed.
        slot.SetTempClearInfo("Ch1_Map2", new MapRun { SecretPoints = new int[points] }, 1, 1);
        slot.ConfirmTempClearInfo();
        if (unlocked) saves.SystemData.AddCostume(Const.CostumeType.BlackPriestess);
        Assert.Equal(other, GameUtils.CheckAnotherEndingCondition());
    }

    [Fact]
    public void The_last_map_counts_towards_its_ending_in_its_first_run()
    {
        // Empty scenes stand in for the last map and the ending, so only the rule itself is under
        // test.
        foreach (var id in (string[])[Const.LastMapID, Const.EndingMapID]) Catalogue.ReplaceScene(id, TestMaps.BuildEmpty);
        _game.GoTo(Const.LastMapID);
        SaveDataManager.Instance.SystemData.AddCostume(Const.CostumeType.BlackPriestess);
        // Two below the limit: the first added point leaves the total one short, and the second
        // call reaches it.
        const int EarlierPoints = Const.AnotherEndConditionSecretPoint - 2;
        SaveDataManager.Instance.GetCurrentUserData()!.MapRecords["Ch1_Map1"] = new() { SecretPoint = EarlierPoints };
        Map.Current!.AddSecretPoint(1);
        Assert.False(GameUtils.CheckAnotherEndingCondition());
        Map.Current.AddSecretPoint(2);
        Assert.True(GameUtils.CheckAnotherEndingCondition());

        // The result of the last map is held and not yet confirmed on arrival in the ending, and
        // its points must count there all the same.
        Map.Current.DetermineMapClearScoreAndRank();
        GameManager.Instance.ChangeMap(Const.EndingMapID, option: GameManager.MapChangeOption.HoldResultToNext);
        _game.Arrive();
        Assert.True(GameUtils.CheckAnotherEndingCondition());
    }

    /// <summary>
    /// Tenths are cut off, not rounded: 83,456 ms is 1 min 23.456 s and reads "01:23.4". Minutes
    /// run on past 59 because there is no field for hours.
    /// </summary>
    [Theory]
    [InlineData(83_456, "01:23.4")]
    [InlineData(0, "00:00.0")]
    [InlineData(3_599_900, "59:59.9")]
    [InlineData(6_000_000, "100:00.0")]
    public void Clear_times_read_as_minutes_seconds_and_tenths(int ms, string text) =>
        Assert.Equal(text, GameUtils.CreateClearTimeResult(ms));

    [Fact]
    public void Partner_components_resolve_only_for_the_partner()
    {
        Assert.Same(Partner.Instance.NeckTransform,
            ReferenceResolver.GetTransform(ReferenceResolver.Type.Partner, ReferenceResolver.Part.Look));
        Assert.Same(Partner.Instance.Fetters!.Object, ReferenceResolver.GetGameObject(ReferenceResolver.Type.Fetters));

        // Five lookups follow but only the last three log. The footstep of a hand mesh and the
        // mesh root of None are passed over silently.
        var before = _game.Log.Count;
        ReferenceResolver.GetFootstep(ReferenceResolver.Type.PlayerLeftHandMesh);
        ReferenceResolver.GetMeshRoot(ReferenceResolver.Type.None);
        ReferenceResolver.GetMeshRoot(ReferenceResolver.Type.PlayerLeftHandMesh);
        ReferenceResolver.GetIKManager(ReferenceResolver.Type.PartnerBow);
        ReferenceResolver.GetSkeletonRoot(ReferenceResolver.Type.Player);
        Assert.Equal(["PlayerHandMeshはMeshRootが設定されていません", "PartnerBowにIKManagerはありません", "PlayerはSkeletonRootを持っていません"],
            _game.Log.Skip(before).Select(m => m.Text));

        // With the partner destroyed, a lookup must give null instead of throwing.
        Partner.Instance.Object.Destroy();
        Assert.Null(ReferenceResolver.GetAnimator(ReferenceResolver.Type.Partner));
    }
}
