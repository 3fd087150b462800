namespace Content;

/// <summary>Builds the scene of a map from its recipe.</summary>
public static class MapBuilder
{
    /// <summary>Distance from the ends of a map to the background isles.</summary>
    const float VistaDistanceMetres = 35;

    const int FirstChapterWithBow = 6;

    public static void Build(Scene scene, MapRecipe recipe) => scene.Create("Map", o =>
    {
        var palette = recipe.Palette(Palette.Of(recipe.Chapter));
        o.Add(new Surroundings { Weather = WeatherOf(recipe), Grading = palette.Grading });
        o.Add<NavSurface>();
        o.Add<FettersRespawner>();
        o.Add<WarpStoneLimiter>();
        var areas = BuildAreas(o, recipe, palette);
        var end = areas[^1].End.Position;
        var middle = end / 2;
        var radius = middle.Length() + VistaDistanceMetres;
        var kit = new Kit(o, palette);
        kit.Dust();
        if (!recipe.IsIndoors)
        {
            kit.Vista(middle, radius, isles: 13, recipe.VistaYawDegrees);
            kit.KilnChimney(recipe.Chapter);
        }
        // Under a sky that is the roof of a cave, the whole map reverberates.
        if (palette.Weather.Skyline.IsRoofed)
            kit.Put("Cave", middle).AddReverb(Const.SoundEnvironment.IndoorStrongReverb, 2 * radius, 2 * radius);
        o.Add<Map>(m =>
        {
            m._BGMID = recipe.IsBossMap ? null : $"BGM_CH{recipe.Chapter}";
            m._EnvironmentSEID = $"SE_ENV_CH{recipe.Chapter}";
            m._MapSettings = o.Add<MapSettings>(s => SetUp(s, areas[0].Area));
            m._Areas = [.. areas.Select(a => a.Area)];
            if (areas[^1].Aftermath is { } aftermath) m._Areas = [.. m._Areas, aftermath];
            // A placeholder for the first area of the second scene, which saved progress points to.
            if (recipe.IsFirstHalf) m._Areas = [.. m._Areas, o.Child("Rest").Add(new Area
            {
                _ID = recipe.FirstAreaId + areas.Length,
                _MapID = MapRecipes.NextMapId(recipe),
            })];
        });
        if (!recipe.IsBossMap)
        {
            o.Child("Flow").Add<StateMachine>(m => MapFlow.Build(m, recipe, areas));
            o.Add(new LeftBehindCall { Areas = areas });
        }
        if (recipe.Chapter >= FirstChapterWithBow) kit.Graph(ShowBowOnEntry, "Bow");
        o.Get<MapSettings>()!.TimelineInitializer = o.Add<TimelineInitializer>(t => t.CollectTimelines(scene));
    });

    internal static Weather WeatherOf(MapRecipe recipe) => recipe.Weather(recipe.Palette(Palette.Of(recipe.Chapter)).Weather with
    {
        SunYaw = recipe.SunYawDegrees,
        SunElevation = recipe.SunElevationDegrees,
    });

    static void ShowBowOnEntry(StateMachine m)
    {
        m.State("Enter", new IsMapState { YesEvent = "READY" }).On("READY", "Show");
        m.State("Show", new ShowPartnerBowAndArrow { IsShow = true });
    }

    static AreaBuilder[] BuildAreas(SceneObject map, MapRecipe recipe, Palette palette)
    {
        var areas = new AreaBuilder[recipe.Areas.Length];
        var origin = Pose.Identity;
        for (var i = 0; i < areas.Length; i++)
        {
            var id = recipe.FirstAreaId + i;
            var root = map.Child($"Area{id}", a =>
            {
                a.Transform.Pose = origin;
                a.Add<StaticBatch>();
            });
            areas[i] = new AreaBuilder(new Kit(root, palette, (uint)(recipe.Chapter * 100 + id)), id);
            recipe.Areas[i](areas[i]);
            origin = areas[i].End.Pose;
        }
        return areas;
    }

    static void SetUp(MapSettings settings, Area first)
    {
        settings.PlayerEntryPoint = first._PlayerStartPoint;
        settings.PartnerEntryPoint = first._PartnerStartPoint;
        settings.FettersEntryPoint = first._FettersStartPoint;
        AddServices(settings, settings.Object);
    }

    /// <summary>Adds the event spot manager, the object pools for spirits, barriers and enemies, and the prewarm camera.</summary>
    public static void AddServices(MapSettings settings, SceneObject o)
    {
        settings.EventSpotManager = o.Child("Events").Add(new EventSpotManager { _EventSkipCtrl = SkipPrompt.Build(settings.Object) });
        settings.SpiritPoolManager = SpiritModel.BuildPools(o.Child("Spirits"));
        settings.BarrierPoolManager = SpiritBarrier.BuildPools(o.Child("Barriers"),
            BarrierPool.Type.MobFireLv1, BarrierPool.Type.MobEarthLv1, BarrierPool.Type.MobWindLv1, BarrierPool.Type.BossFireLv2,
            BarrierPool.Type.BossEarthLv2, BarrierPool.Type.BossWindLv2, BarrierPool.Type.BossMultiple);
        EnemyServices.Build(settings, o.Child("Enemies"));
        settings.ShaderVariantPrewarmCamera = BuildPrewarmCamera(o, settings.PlayerEntryPoint);
    }

    /// <summary>A camera at the player's eyes, which prepares all that the map can show while the screen is black.</summary>
    static ShaderVariantPrewarmCamera BuildPrewarmCamera(SceneObject o, Transform? entry)
    {
        var view = o.Child("PrewarmCamera", c => c.SetActive(false));
        if (entry != null) view.Transform.SetPose(entry.Position + Vector3.UnitY * Devices.EyeHeight, entry.Rotation);
        // The map holds everything else from the start, but blasts are only created in a fight.
        WarningCircle.Build(view.Child("Blast", b => b.SetActive(false)), BulletModel.Hostile);
        return view.Add(new ShaderVariantPrewarmCamera { _Camera = view.Add(new Camera { IsMain = false }) });
    }
}
