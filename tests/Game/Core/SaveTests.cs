/*
 * Checks that saved games outlast failing disks, locked files, escaping exceptions and a killed
 * process. Each test disturbs the saving, through the hook after file operations, an exclusive
 * lock on a file or a kill, and then starts again on the same folder to see what was kept.
 * Starting again ends the running game first, and that includes its save at quitting, so a test
 * that imitates a crash must abandon the game beforehand.
 */
using System.Diagnostics;

namespace Tests;

public sealed class SaveTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("saves").FullName;

    public void Dispose()
    {
        Loop.End();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Whatever_breaks_while_saving_the_next_start_finds_a_complete_save()
    {
        // The hook runs after each file operation of a save, and the loop lets each of the four
        // fail in turn.
        const int FileOperations = 4;
        for (var broken = 1; broken <= FileOperations; broken++)
        {
            var saves = SavedGame.Begin(_folder);
            saves.CurrentSaveSlot = 0;
            saves.UserDataList[0].CurrentMap = "Ch1_Map1";
            Assert.True(saves.SaveCurrentUserData());

            var left = broken;
            Store.Current.AfterFileOperation = () =>
            {
                if (--left == 0) throw new IOException("The disk is gone.");
            };
            saves.UserDataList[0].CurrentMap = "Ch1_Map2";
            Assert.False(saves.SaveCurrentUserData());
            // Zero shows that the chosen operation was reached and that nothing ran after it.
            Assert.Equal(0, left);

            // Abandon the game without the save at quitting, as a crash would.
            Loop.Begin();
            saves = SavedGame.Begin(_folder);
            Assert.True(saves.IsDataReady);
            // After the last operation the new save is already in place, so it is found although
            // the call returned false. A failure at any earlier point leaves the previous save.
            Assert.Equal(broken == FileOperations ? "Ch1_Map2" : "Ch1_Map1", saves.UserDataList[0].CurrentMap);
        }
    }

    [Fact]
    public void A_failed_save_is_reported_once_and_retried_at_quitting()
    {
        using var failures = new StringWriter();
        var saves = SavedGame.Begin(_folder, failures: failures);
        Store.Current.AfterFileOperation = () => throw new IOException("The disk is full.");
        saves.CurrentSaveSlot = 0;
        saves.UserDataList[0].CurrentMap = "Ch1_Map2";
        Assert.False(saves.SaveCurrentUserData());
        Assert.False(saves.SaveCurrentUserData());
        // Comparing the whole output proves that the second failure added no report.
        Assert.Equal($"{Path.Combine(_folder, "saves.json")} could not be saved. The disk is full.", failures.ToString().Trim());

        // The disk works again. Begin ends the first game, whose save at quitting now succeeds,
        // and then loads the result.
        Store.Current.AfterFileOperation = null;
        Assert.Equal("Ch1_Map2", SavedGame.Begin(_folder).UserDataList[0].CurrentMap);
    }

    [Fact]
    public void Saves_that_another_program_holds_for_a_moment_are_waited_for()
    {
        SavedGame.Begin(_folder);
        var store = Store.Current;
        store.Set("Progress", "kept");
        // A save goes through this neighbouring file as well as the real one, so either may be
        // held by another program.
        HoldForAMoment(store.FilePath + ".new");
        Assert.True(store.SaveAndWait());
        HoldForAMoment(store.FilePath!);
        Assert.Equal("kept", new Store("saves.json").Get("Progress"));

        // Opens the file for itself and makes the first wait release it. The retry that follows
        // then succeeds, and no real time has to pass.
        static void HoldForAMoment(string file) =>
            FileInUse.Wait = File.Open(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None).Dispose;
    }

    [Fact]
    public void Play_goes_on_while_another_program_holds_the_saves()
    {
        var saves = SavedGame.Begin(_folder);
        saves.CurrentSaveSlot = 0;
        saves.UserDataList[0].CurrentMap = "Ch1_Map2";
        using var hasPlayedOn = new ManualResetEventSlim();
        using (File.Open(Store.Current.FilePath + ".new", FileMode.OpenOrCreate, FileAccess.Read, FileShare.None))
        {
            // The hook blocks whoever waits for the file until the test has played on. Were that
            // the calling thread, the event could not be set, and the assertion would fail after
            // ten seconds. So the save must return while the writing goes on elsewhere.
            FileInUse.Wait = () => Assert.True(hasPlayedOn.Wait(10_000));
            Assert.True(saves.SaveCurrentUserData());
        }
        // The lock is gone by now, so the blocked write can finish, and the next start must find
        // it.
        hasPlayedOn.Set();
        Assert.Equal("Ch1_Map2", SavedGame.Begin(_folder).UserDataList[0].CurrentMap);
    }

    [Theory]
    [InlineData("saves.json")]
    [InlineData("account.json")]
    public void Nothing_starts_and_nothing_changes_while_another_program_holds_the_saves(string name)
    {
        var file = Path.Combine(_folder, name);
        File.WriteAllText(file, "{}");
        using (File.Open(file, FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.Equal(StartException.Kind.SavesInUse, Assert.Throws<StartException>(() => Startup.Begin(seed: 1, _folder)).Reason);
        // A refused start must leave no file of its own behind.
        Assert.Equal([file], Directory.GetFiles(_folder));
    }

    [Fact]
    public void An_exception_that_escapes_a_frame_still_saves_games_and_account()
    {
        using var failures = new StringWriter();
        SavedGame.Begin(_folder, failures: failures);
        // This handler is registered before the account's, so its exception must not keep the
        // later one from running.
        Loop.Quit += () => throw new InvalidOperationException("A broken quit handler.");
        var account = new Store("account.json");
        Loop.Quit += () => account.SaveAndWait();
        // The frame changes both stores without saving and then throws. The loop has to report the
        // exception, not pass it on, and still quit in the regular way.
        Loop.RunUntilQuit(() =>
        {
            Store.Current.Set("Progress", "kept");
            account.Set("Trophy", "kept");
            throw new ArithmeticException("A broken frame.");
        });
        Assert.Contains("A broken frame.", failures.ToString());

        SavedGame.Begin(_folder);
        Assert.Equal(("kept", "kept"), (Store.Current.Get("Progress"), new Store("account.json").Get("Trophy")));
    }

    [Fact]
    public void A_killed_game_has_lost_nothing_that_it_had_saved()
    {
        var random = new Random(5);
        var kills = RunLength.Of(brief: 4, full: 20);
        for (var kill = 0; kill < kills; kill++)
        {
            // Runs this test assembly as a program of its own, with the folder as its argument. It
            // prints a number for each save.
            var start = new ProcessStartInfo("dotnet", [typeof(SaveTests).Assembly.Location, _folder]) { RedirectStandardOutput = true };
            using var game = Process.Start(start)!;
            // Waiting for the first line makes sure that the kill comes after at least one save.
            var saved = int.Parse(game.StandardOutput.ReadLine()!);
            // The delay of up to 59 milliseconds lets the kill fall at different points of a save.
            Thread.Sleep(random.Next(60));
            game.Kill();
            game.WaitForExit();
            // The last line may be cut off.
            if (game.StandardOutput.ReadToEnd().Split('\n') is [.., var last, _]) saved = int.Parse(last);

            var saves = SavedGame.Begin(_folder);
            Assert.True(saves.IsDataReady);
            // A printed number must be on disk. The next save may have finished before its line
            // came out, hence one more is allowed.
            Assert.InRange(saves.UserDataList[1].SaveSlotNo, saved, saved + 1);
        }
    }
}
