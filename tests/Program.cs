namespace Tests;

/// <summary>
/// Entry point for tests that need a child process. By default it saves in a loop and prints its progress, for kill tests.
/// It can also run random play or a heap of crates, for determinism tests across processes.
/// </summary>
static class Program
{
    static void Main(string[] arguments)
    {
        if (arguments[0] == nameof(BodyTests.Heap))
        {
            Console.WriteLine(BodyTests.Heap());
            return;
        }
        if (arguments[0] == nameof(RandomPlay))
        {
            var play = RandomPlay.Play("Test_Gimmicks", seconds: int.Parse(arguments[1]), render: bool.Parse(arguments[2]));
            foreach (var hash in play) Console.WriteLine(hash);
            return;
        }
        var saves = SavedGame.Begin(arguments[0]);
        saves.CurrentSaveSlot = 1;
        while (true)
        {
            saves.UserDataList[1].SaveSlotNo++;
            saves.SaveSystemData();
            if (saves.SaveCurrentUserData()) Console.WriteLine(saves.UserDataList[1].SaveSlotNo);
        }
    }
}

/// <summary>Starts successive games that share one save folder.</summary>
static class SavedGame
{
    public static SaveDataManager Begin(string folder, DeviceLanguage language = DeviceLanguage.English, Action<string>? log = null,
        TextWriter? failures = null)
    {
        Loop.End();
        Startup.Begin(seed: 1, folder, failures);
        Device.Language = language;
        Log.Enabled = false;
        Log.MessageLogged += (level, text) => log?.Invoke(text);
        SaveDataManager? saves = null;
        SceneObject.Create("Saves", o => saves = o.Add<SaveDataManager>());
        Loop.Step();
        return saves!;
    }
}
