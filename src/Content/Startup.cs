namespace Content;

/// <summary>Starts a game and registers the scenes and templates that it loads by name.</summary>
public static class Startup
{
    /// <summary>The scenes that can be loaded, each built by its own class.</summary>
    static readonly (string Name, Action<Scene> Build)[] SceneBuilders =
    [
        ("Boot", Boot.Build),
        ("Game", GameSceneBuilder.Build),
        ("Main", Main.Build),
        ("Test_Gimmicks", Course.Build),
        (Workshop.MapId, Workshop.Build),
        ("Opening", MovieMaps.BuildOpening),
        ("Ending", MovieMaps.BuildEnding),
        ("Credit", MovieMaps.BuildCredit),
        ("GameOver", GameOverRoom.Build),
        ("Clear", ClearRoom.Build),
    ];

    /// <summary>Starts with fresh state. Saves are kept in that folder, and failures are reported to that writer.</summary>
    /// <exception cref="StartException">Another program is using the saves.</exception>
    public static void Begin(ulong seed, string storeFolder, TextWriter? failures = null)
    {
        Loop.Begin(seed);
        FailureReport.Current.Output = failures ?? TextWriter.Null;
        Store.Open(storeFolder);
        Tables.Get<LayerSO>("layers").Apply();
        PlatformService.Define(Tables.Get<TrophySettingSO>("trophies").List.Select(t => t.Id));
        MobTable.AddAll();
        foreach (var (name, build) in SceneBuilders) Catalogue.AddScene(name, build);
        foreach (var recipe in MapRecipes.All) Catalogue.AddScene(recipe.Id, scene => MapBuilder.Build(scene, recipe));
        foreach (var movie in MovieMaps.Movies) Catalogue.AddScene(movie.SceneName, movie.Build);
        Catalogue.Add(Boot.Framework);
        Catalogue.Add(CameraRig.ForHeadset);
    }

    /// <summary>Why the game can't start, in the language of the device.</summary>
    public static string TextOf(StartException failure)
    {
        var captions = Tables.Get<CaptionSO>("captions").Get($"Start.{failure.Reason}").Captions;
        return $"{captions[(int)SystemData.GetDefaultLanguage()]}\n{failure.Details}".TrimEnd();
    }

    /// <summary>Loads the boot scene, which loads all others.</summary>
    public static void EnterBoot() => Scenes.Load("Boot");
}
