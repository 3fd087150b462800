/*
 * Spoils the stored data in different ways and checks which notice the running game shows and what
 * is left after a restart. xUnit makes a new instance for each test, so each one boots its own
 * game, adds the map Yard and disposes the game afterwards. The tests reach the data through
 * Store.Current or the file behind it, and call Kill so that the game has to load it again. Shows
 * then searches the texts on display.
 */
namespace Tests;

/// <summary>Trouble with stored data is said in the window, and the game goes on.</summary>
public sealed class StorageNoticeTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Boot();

    public StorageNoticeTests() => TestMaps.AddWithThreeAreas("Yard");

    public void Dispose() => _game.Dispose();

    static UserData Slot => SaveDataManager.Instance.UserDataList[0];

    bool Shows(string text) => _game.Texts.Any(shown => shown.Contains(text));

    [Fact]
    public void A_full_disk_is_mentioned_at_the_checkpoint_and_the_next_save_keeps_it()
    {
        _game.Expect("The disk is full.").GoTo("Yard");
        // From here on file operations end in this exception, whose message is the one already
        // given to Expect. The checkpoint reached through Clear1 therefore can't be saved.
        Store.Current.AfterFileOperation = () => throw new IOException("The disk is full.");
        _game.Machine("Flow").Send("Clear1");
        _game.Step(2);
        Assert.True(Shows("can't be saved") && Shows(Store.Current.FilePath!));

        Store.Current.AfterFileOperation = null;
        _game.Run(seconds: 13);
        Assert.False(Shows("can't be saved"));
        // The progress made during the failure is still in memory, so this one save is enough for
        // area 2 to come back after Kill.
        SaveDataManager.Instance.SaveCurrentUserData();
        _game.Kill();
        Assert.Equal(2, Slot.AreaProgress!.AreaID);
    }

    [Fact]
    public void A_damaged_game_is_named_as_such_until_a_new_one_replaces_it()
    {
        _game.GoTo("Yard");
        // Only the first character changes. The slot must already hold text, because the range
        // [1..] throws on an empty string.
        Store.Current.Set("UserDataKey0", 'x' + Store.Current.Get("UserDataKey0")![1..]);
        Store.Current.SaveAndWait();
        _game.Kill().Step(2);
        Assert.True(Shows("One saved game is damaged"));

        var player = new MenuPlayer(_game).ReachTitle().Click("SaveData");
        Assert.Single(_game.Texts, "The damaged game was set aside");
        Catalogue.ReplaceScene(Const.OpeningMapID, TestMaps.BuildEmpty);
        player.Click("EmptySlot1/Open", "DifficultyPrompt/Normal");
        _game.Arrive().Kill().Step(2);
        Assert.False(Shows("damaged"));
        Assert.True(Slot.HasData);
    }

    [Fact]
    public void One_notice_speaks_of_all_damaged_games()
    {
        _game.GoTo("Yard");
        foreach (var slot in (int[])[0, 2])
        {
            Store.Current.Set($"UserDataKey{slot}", "damaged");
            Store.Current.Set($"UserDataChecksumKey{slot}", "");
        }
        Store.Current.SaveAndWait();
        _game.Kill().Step(2);
        Assert.True(Shows("More than one saved game is damaged"));
    }

    [Fact]
    public void Saved_games_that_cannot_be_read_are_set_aside_and_the_game_starts()
    {
        _game.GoTo("Yard");
        var file = Store.Current.FilePath!;
        // This spoils the whole file and not one key, so no slot can be read. The path is taken
        // beforehand, and the copy set aside is looked for in the same folder.
        File.WriteAllText(file, "half a file");
        _game.Kill().Step(2);
        var kept = Assert.Single(Directory.GetFiles(Path.GetDirectoryName(file)!, "*.damaged-*"));
        Assert.True(Shows("The saved games couldn't be read") && Shows(kept));
        Assert.Equal("half a file", File.ReadAllText(kept));
    }
}
