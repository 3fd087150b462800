/*
 * Drives the save manager through whole game starts and compares what comes back. Begin starts a
 * game on the test's own folder, and a second Begin ends the first game and loads its records
 * afresh, so tests save or tamper with the store, begin again and look at the new manager. Objects
 * taken from an earlier manager are stale after that. The log is emptied at each Begin, while the
 * failure reports pile up over the whole test.
 */
namespace Tests;

public sealed class SaveDataTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("saves").FullName;
    readonly List<string> _log = [];
    readonly StringWriter _failures = new();

    public void Dispose()
    {
        // The game has to be over before its folder goes, since a running one could still write
        // there.
        Loop.End();
        _failures.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    SaveDataManager Begin(DeviceLanguage language = DeviceLanguage.English)
    {
        // Without this, messages of an earlier start would satisfy checks meant for the latest
        // one.
        _log.Clear();
        return SavedGame.Begin(_folder, language, _log.Add, _failures);
    }

    [Fact]
    public void Records_come_back_as_they_were_saved()
    {
        var saves = Begin();
        Assert.True(saves.IsDataReady);
        // An empty folder lacks four records, the system record and three slots, and each logs
        // that there is no data to load.
        Assert.Equal(4, _log.Count(m => m == "ロードできるデータがありません"));
        // No slot has been chosen yet, so the save is refused and the store stays empty.
        Assert.False(saves.SaveCurrentUserData());
        Assert.Empty(Store.Current.Values);

        saves.SystemData.PlayerTurnMode = PlayerOptions.TurnMode.Smooth;
        saves.SystemData.ShadowLevel = PlayerOptions.QualityMode3.High;
        saves.SystemData.AddCostume(Const.CostumeType.ModernGirl);
        saves.SystemData.TrophyProgressList.Add(new TrophyProgress("SharpEyes") { CurrentStates = ["A"], CurrentCount = 1 });
        saves.SaveSystemData();

        saves.CurrentSaveSlot = 2;
        var slot = saves.GetCurrentUserData()!;
        slot.CurrentMap = slot.CurrentStartMap = "Ch1_Map1";
        // The result stays pending until it is confirmed. Confirming files it under the starting
        // map, Ch1_Map1, and moves the slot on to Ch1_Map2, which is why the checks below find the
        // two names in different places.
        slot.SetTempClearInfo("Ch1_Map2", new MapRun { TimeMs = 300_000, SecretPoints = [2] }, clearScore: 5000, clearRank: 2);
        slot.ConfirmTempClearInfo();
        slot.AreaProgress = new() { MapID = "Ch1_Map2", AreaID = 3, SecretPoints = [1, 4] };
        Assert.True(saves.SaveCurrentUserData());

        // Records are padded to a power of two before encryption, which adds one block.
        var size = Convert.FromBase64String(Store.Current.Get("UserDataKey2")!).Length - 16;
        // For example, 256 padded bytes are stored as 272, and taking off the added block of 16
        // leaves 256 again.
        Assert.True(size >= 256 && System.Numerics.BitOperations.IsPow2(size));

        saves = Begin();
        Assert.True(saves.IsDataReady);
        Assert.Equal(PlayerOptions.TurnMode.Smooth, saves.SystemData.PlayerTurnMode);
        Assert.Equal(PlayerOptions.QualityMode3.High, saves.SystemData.ShadowLevel);
        Assert.True(saves.SystemData.IsUnlockedCostume(Const.CostumeType.ModernGirl));
        Assert.Equal(("SharpEyes", 1, "A"),
            saves.SystemData.TrophyProgressList.Select(t => (t.Id, t.CurrentCount, t.CurrentStates[0])).Single());

        // The new manager has not been told a slot, so it must find the one saved last by itself.
        slot = saves.GetLastUserData();
        Assert.Same(saves.UserDataList[2], slot);
        // The fourth figure is the number of secret points found, here 1, and not the point's own
        // number, 2.
        Assert.Equal(("Ch1_Map2", 5000, 2, 1, 300_000),
            (slot.CurrentMap, slot.CurrentScore, slot.CurrentRank, slot.CurrentSecretPoint, slot.ProgressTimeMs));
        Assert.Equal(5000, slot.MapRecords["Ch1_Map1"].Score);
        Assert.Equal([1, 4], slot.AreaProgress!.SecretPoints);
    }

    /// <summary>A slot as stored before checkpoints and results held a <see cref="MapRun"/>.</summary>
    const string OldSlot = """
        UhmDTgXeN2xwAEdhr8p81qnQJiM/nW6v24j4Ns1SDzR/m60k9LjUzXRSHgcW00QlmBeG8Jh042qli3tgDEGak8jwXhCcMWK0NgGZgVTUzDSsdhN+U3f01F8wqC
        ATh0fe3VAwr8t8Tfd4+qYwYgJ/PC6c4/Dx5peOT6SjdPL1ZBDgOjLsAOCPSzXsysgemy2nAq0OD+HZiw6JoojuFdy+YSMZRzBWu9r9AeDM5/gt1JQBGH4aJN2/
        R/UF6EzOvGtFYDH+SthZdnK7s9gma/yYrD4mdej+j3ofuwJiVJtTwzvwDF4cpCFS6Mh13ldB+yj4YSkPBuhB6AfTa1XJKKt2xa2Y54nqTrw6iZMVR8U8GOSQaR
        FNbhzBXR4IRvZcNtLAwbBV5qI4zghlGZxdhiaBaRbBXjlBRfBTmY1FCjCsHsSlYJDjVJL6GVnGZijqGONePW1WjwpgaKZRZ5YEfj2wSagVwwGoX84O2hNt8YqA
        qDUqC6V1VPEa+5vSIjeVLgLt328U+nVcboYQ2FK6bup4FUf/U177dy2YMTgtVTgrcaJDJkvm04I2rp8KJrEaDFDdlD0TBChpeK9D7b3Za6mb8wsgpVhQ1yodI0
        VcpoY53R6VgKOFEjhW0rPNfylYhK9lmSaFdgKUsQURGBR8mi+DlI8kolcJO6n7IKFDvD17ZEUNf81rRy3ZM9Brq6RbIykA2yRLWU4bQqgPEJQAv/lPUwvboNZm
        IR5tFioPkZU5Xw2DIcVoLi1XPwxXZbB1sgOU72EqTsflTyI2FcGkOiS8hd/yRCGl2QbCEgcmCCxOZzG4LTIpJjM2CuGyJGI5lVe+BQlpnKP3JmCsQrx2LNSuLl
        DaAYAaPOEq+19n6JpjNsZfYJ0syOd7JFAfedLCyuy3hNpFDySiXnzI8zW7+6VdpMyCBeEq+Oevq04f2X94URlCql2cMOaRJW80+TP+E0zSmCpCgR3jpPo2YjUI
        Sn8LuUOAYhS2o7aTVbM9nqrP6ToUOYx/QIdX9ZcGqrwmgl4tVBvqAWfV0GBFGNWjRlq2tvCWeKQVon+Wot+Zoeimzu3ajxqN3Da1uC3G0gBQorOqzlBZ1UMJEj
        YN5MIPb/1i5rtDfKg3H8zbxbfNlmORy5Ij7zlLzBibEiKP8+YJ7sxQ/CNaZp5jx/vLsy+B3BVCerS3h3+nrshRRJqLiRKLTOlJHRGIgdGed+tMcwFtLc2Kuaqf
        MwxaiOdG8PFmeu8sv5VZ0f9sanEvX8RD9XxXj2nshFbZ2Zr6BnvmVS7pY7Iec2ONs+X8jCuBvsnXMP/6EcAhPqFjjqFKaOQE1kBSo1IaDxfn42gsC7+inHqwhB
        pDNOZo41vc6euAjEVKyHpf45DRk6442zHPqD8ozZ8t80s=
        """;

    /// <summary>
    /// Stores an old record by hand and reads it twice: first in its old form, then as the current
    /// code has written it again. Both passes must give the same figures, so a value lost in either
    /// the conversion or the new form shows up.
    /// </summary>
    [Fact]
    public void A_slot_of_an_earlier_version_loads_whole()
    {
        // The constant is broken into lines for reading. The stored text is one unbroken string,
        // and the checksum must be taken over that.
        var text = OldSlot.ReplaceLineEndings("");
        // This start is made for its store, into which the record is then placed. The Begin in the
        // loop loads it.
        Begin();
        Store.Current.Set("UserDataKey0", text);
        Store.Current.Set("UserDataChecksumKey0", SaveCodec.Checksum(text));
        for (var load = 0; load < 2; load++)
        {
            var saves = Begin();
            Assert.True(saves.IsDataReady);
            var slot = saves.UserDataList[0];
            Assert.Equal((300_000, 5000, 2, 1), Figures(slot.MapRecords["Ch1_Map1"]));
            // A pending result is a record like the confirmed ones, so the same helper reads both.
            Assert.Equal((187_400, 12_345, 3, 2), Figures(slot.TempClearInfo!));
            Assert.Equal(("Ch1_Map3", PlayerOptions.DifficultyMode.Shield), (slot.TempNextMap, slot.TempMapDifficulty));
            var progress = slot.AreaProgress!;
            Assert.Equal((3, 65_432, 2), (progress.AreaID, progress.Run.TimeMs, progress.Run.SecretPoints.Single()));
            Assert.Equal((true, Const.CostumeType.BlackPriestess), (slot.IsGameCleared, slot.Costume));
            // Once more, as this version stores it.
            saves.CurrentSaveSlot = 0;
            saves.SaveCurrentUserData();
        }

        // Reduces a record to a tuple, which compares by value. The secret points count by their
        // number.
        static (int, int, int, int) Figures(UserData.MapRecord record) =>
            (record.Run.TimeMs, record.Score, record.Rank, record.Run.SecretPoints.Length);
    }

    /// <summary>
    /// Damages slot 1 in one of four ways while the slots on either side stay intact. The damage
    /// must cost that slot alone, must be reported, and must not destroy the stored text, even when
    /// the slot is saved over later.
    /// </summary>
    [Theory]
    [InlineData("a letter changed")]
    [InlineData("a record of another kind")]
    [InlineData("a record under another key")]
    [InlineData("no checksum")]
    public void A_corrupt_record_is_reported_and_backed_up_and_the_others_load(string fault)
    {
        var saves = Begin();
        for (var slot = 0; slot < SaveDataManager.SaveSlotCount; slot++)
        {
            saves.CurrentSaveSlot = slot;
            saves.UserDataList[slot].CurrentMap = $"Ch1_Map{slot + 1}";
            saves.SaveCurrentUserData();
        }
        saves.SaveSystemData();

        var store = Store.Current;
        // The texts are, in order: a valid system record in a slot's place, a slot written with a
        // different key, the untouched text, and the text with its first letter replaced.
        var text = fault switch
        {
            "a record of another kind" => store.Get("SystemDataKey")!,
            "a record under another key" => new SaveCodec("another key.....", saves._IV).Write(saves.UserDataList[1]),
            "no checksum" => store.Get("UserDataKey1")!,
            _ => 'x' + store.Get("UserDataKey1")![1..],
        };
        store.Set("UserDataKey1", text);
        // The swapped records get a matching checksum, so they pass that test and have to be
        // caught when they are decoded. The changed letter keeps the old checksum, which no longer
        // fits.
        if (fault == "no checksum") store.Delete("UserDataChecksumKey1");
        else if (fault != "a letter changed") store.Set("UserDataChecksumKey1", SaveCodec.Checksum(text));

        saves = Begin();
        // The damaged slot comes up empty in its place, and its neighbours keep their positions.
        Assert.Equal(["Ch1_Map1", "", "Ch1_Map3"], saves.UserDataList.Select(s => s.CurrentMap));
        // Loading again within the same game succeeds after three of the faults, but a missing
        // checksum still makes it return false.
        Assert.Equal(fault != "no checksum", saves.LoadAllSaveData());
        Assert.NotEmpty(_log);
        // The records have been loaded twice by now, yet the report appears once.
        Assert.Single(_failures.ToString().Split('\n'), line => line.StartsWith("The saved record UserDataKey1 is damaged"));

        // Saving over slot 1 replaces the text under its key, so the damaged text can then be
        // found only if it was kept elsewhere in the store. The last check therefore searches all
        // values, whatever their key.
        saves.CurrentSaveSlot = 1;
        saves.SaveCurrentUserData();
        Begin();
        Assert.True(SaveDataManager.Instance.IsDataReady);
        Assert.Contains(text, Store.Current.Values.Values);
    }

    [Fact]
    public void Deleting_the_slot_that_was_played_last_is_remembered()
    {
        var saves = Begin();
        // Slot 1 is saved a step after slot 0, which makes it the one played last.
        foreach (var slot in new[] { 0, 1 })
        {
            saves.CurrentSaveSlot = saves.UserDataList[slot].SaveSlotNo = slot;
            saves.UserDataList[slot].CurrentMap = "Opening";
            saves.SaveCurrentUserData();
            Loop.Step();
        }

        // Slot 0 was not the last one played, so deleting it leaves the flag alone.
        saves.DeleteSaveData(0);
        Assert.False(saves.SystemData.LastDataDeleted);
        saves.DeleteSaveData(1);
        // Messages count slots from one, so slot 1 appears as data 2.
        Assert.Contains("データ2を削除しました", _log);

        // The test saves nothing after the deletions, yet both the flag and the empty slots must
        // be there at the next start.
        saves = Begin();
        Assert.True(saves.SystemData.LastDataDeleted);
        Assert.All(saves.UserDataList, slot => Assert.False(slot.HasData));
    }

    /// <summary>Reads the real clock as the program does, but leaves a busy machine some minutes.</summary>
    [Fact]
    public void A_game_is_dated_by_the_system_clock_however_long_the_program_has_run()
    {
        var saves = Begin();
        // Runs 600 seconds of game time in far less real time. A date taken from game time would
        // lie about 600 seconds ahead, and the difference below would be near -600, well outside
        // the range.
        for (var i = 0; i < 600 / Clock.Step; i++) Loop.Step();
        saves.CurrentSaveSlot = 0;
        saves.SaveCurrentUserData();
        var savedAt = DateTime.FromFileTimeUtc(saves.UserDataList[0].SaveDataTime);
        Assert.InRange((DateTime.UtcNow - savedAt).TotalSeconds, -1, 300);
    }

    /// <summary>
    /// The first content is JSON cut off in the middle. The second is valid JSON that holds no
    /// table of records.
    /// </summary>
    [Theory]
    [InlineData("{ \"SystemDataKey\": \"half a te")]
    [InlineData("null")]
    public void A_damaged_file_is_kept_beside_the_new_one(string content)
    {
        File.WriteAllText(Path.Combine(_folder, "saves.json"), content);
        Assert.True(Begin().IsDataReady);
        // One file in the folder means that the old content was moved rather than copied, and that
        // no new save has been written yet. The report must name the file so that the player can
        // find it.
        var kept = Assert.Single(Directory.GetFiles(_folder));
        Assert.Equal(content, File.ReadAllText(kept));
        Assert.Contains(kept, _failures.ToString());
    }

    [Fact]
    public void A_byte_order_mark_damages_nothing()
    {
        var saves = Begin();
        saves.CurrentSaveSlot = 0;
        saves.UserDataList[0].CurrentMap = "Ch1_Map2";
        saves.SaveCurrentUserData();
        var file = Path.Combine(_folder, "saves.json");
        // This encoding puts the mark in front of the text when writing, while reading the file
        // has already removed any, so the mark is the one change.
        File.WriteAllText(file, File.ReadAllText(file), new System.Text.UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        Assert.Equal("Ch1_Map2", Begin().UserDataList[0].CurrentMap);
    }

    [Fact]
    public void A_chosen_language_holds_until_the_device_language_changes()
    {
        var saves = Begin(DeviceLanguage.French);
        var system = saves.SystemData;
        // A French device gets French text but English voices, and subtitles come on with them.
        Assert.Equal((Const.Language.fr, Const.VoiceLanguage.en, true),
            (system.GetSystemLanguage(), system.GetVoiceLanguage(), system.EnableSubtitle));
        // The device language is stored beside the choices. The next start compares the two:
        // French again keeps the choices, Japanese drops them.
        system.DeviceSettingLanguage = Device.Language;
        system.SetSystemLanguage(Const.Language.ko);
        // Capitals are accepted in a language code, while the unknown code below falls back to
        // English when it is read.
        system.SubtitleLanguage = "FR";
        system.VoiceLanguage = "xx";
        saves.SaveSystemData();

        system = Begin(DeviceLanguage.French).SystemData;
        Assert.Equal((Const.Language.ko, Const.Language.fr, Const.VoiceLanguage.en),
            (system.GetSystemLanguage(), system.GetSubtitleLanguage(), system.GetVoiceLanguage()));
        Assert.Contains("言語コードが不正です(xx)", _log);
        // The fallback affects the answer alone. The stored code stays as it was.
        Assert.Equal("xx", system.VoiceLanguage);

        system = Begin(DeviceLanguage.Japanese).SystemData;
        Assert.Equal((Const.Language.ja, Const.Language.ja, Const.VoiceLanguage.ja),
            (system.GetSystemLanguage(), system.GetSubtitleLanguage(), system.GetVoiceLanguage()));
        Assert.True(system.EnableSubtitle);
    }

    [Theory]
    [InlineData(DeviceLanguage.English, true)]
    [InlineData(DeviceLanguage.German, false)]
    public void Subtitles_that_nobody_turned_off_come_on_once(DeviceLanguage device, bool isOn)
    {
        var saves = Begin(device);
        saves.SystemData.DeviceSettingLanguage = device;
        // In the first pass the update may turn subtitles on, depending on the device. The second
        // pass turns them off and starts again, and now they must stay off, because the default
        // has been applied once.
        foreach (var expected in (bool[])[isOn, false])
        {
            saves.SystemData.EnableSubtitle = false;
            saves.SaveSystemData();
            saves = Begin(device);
            saves.SystemData.UpdateSubtitleDefault();
            Assert.Equal(expected, saves.SystemData.EnableSubtitle);
        }
    }

    [Fact]
    public void Option_levels_convert_to_engine_values()
    {
        var system = Begin().SystemData;
        Assert.Equal(0, system.GetEyeLevel());
        system.PlayerPlayStyle = PlayerOptions.PlayStyle.Sitting;
        system.PlayerHeight = -20;
        // The tolerance allows for float rounding.
        Assert.Equal(1.5f, system.GetEyeLevel(), 1e-5f);

        Assert.Equal(300, system.GetPlayerSmoothTurnSpeed());
        // The expected values fit five units of speed per level, with levels held between 10 and
        // 100. Level 7 counts as 10 and gives 50. Backwards, 300 gives 60, while 0 and 1000 end at
        // the bounds.
        Assert.Equal(50, PlayerOptions.GetSmoothTurnSpeed(7));
        Assert.Equal([10, 60, 100], new[] { 0f, 300, 1000 }.Select(PlayerOptions.GetSmoothTurnSpeedLevel));
    }
}
