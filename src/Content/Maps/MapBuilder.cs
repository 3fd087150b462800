namespace Content;

/// <summary>Makes the scene of a map from its recipe.</summary>
static class MapBuilder
{
    /// <summary>From the ends of a map to the isles that nobody reaches, in metres.</summary>
    const float VistaDistance = 35;

    /// <summary>An area is mostly seen as a whole, so few large pieces are drawn faster.</summary>
    const float AreaStretch = 60;

    public static void Build(Scene scene, MapRecipe recipe) => scene.Create("Map", o =>
    {
        o.Add(new Surroundings { Weather = Palette.Of(recipe.Chapter).Weather with { SunYaw = recipe.Sun.X, SunHeight = recipe.Sun.Y } });
        o.Add<NavSurface>();
        o.Add<FettersReturning>();
        o.Add<SleepingStones>();
        var sites = BuildAreas(o, recipe);
        var end = sites[^1].End;
        var kit = new Kit(o, Palette.Of(recipe.Chapter));
        var goal = kit.Goal(end.Position, end.Euler.Y);
        kit.Vista(end.Position / 2, end.Position.Length() / 2 + VistaDistance, 13);
        o.Add<Map>(m =>
        {
            m._BGMID = $"BGM_CH{recipe.Chapter}";
            m._EnvironmentSEID = $"SE_ENV_CH{recipe.Chapter}";
            m._MapSettings = o.Add<MapSettings>(s => SetUp(s, sites[0].Area));
            m._Areas = [.. sites.Select(s => s.Area)];
            if (recipe.IsFirstHalf) m._Areas = [.. m._Areas, o.Child("Rest").Add(new Area
            {
                _ID = recipe.FirstArea + sites.Length,
                _MapID = recipe.Next,
            })];
        });
        o.Child("Flow").Add<StateMachine>(m => MapFlow.Build(m, recipe, sites, goal));
    });

    static Site[] BuildAreas(SceneObject map, MapRecipe recipe)
    {
        var sites = new Site[recipe.Areas.Length];
        var place = Pose.Identity;
        for (var i = 0; i < sites.Length; i++)
        {
            var id = recipe.FirstArea + i;
            var root = map.Child($"Area{id}", a =>
            {
                a.Transform.Pose = place;
                a.Add(new StaticBatch { Stretch = AreaStretch });
            });
            sites[i] = new Site(new Kit(root, Palette.Of(recipe.Chapter), (uint)(recipe.Chapter * 100 + id)), id);
            recipe.Areas[i](sites[i]);
            place = sites[i].End.Pose;
        }
        return sites;
    }

    static void SetUp(MapSettings settings, Area first)
    {
        settings.PlayerEntryPoint = first._PlayerStartPoint;
        settings.PartnerEntryPoint = first._PartnerStartPoint;
        settings.FettersEntryPoint = first._FettersStartPoint;
        AddServices(settings, settings.Object);
    }

    /// <summary>What a map needs for events, for spirits, and for things that ward them off.</summary>
    public static void AddServices(MapSettings settings, SceneObject o)
    {
        settings.EventSpotManager = o.Child("Events").Add(new EventSpotManager { _EventSkipCtrl = SkipPrompt.Build(settings.Object) });
        settings.SpiritPoolManager = SpiritModel.BuildPools(o.Child("Spirits"));
        settings.BarrierPoolManager = SpiritBarrier.BuildPools(o.Child("Barriers"), BarrierPool.Type.MobFireLv1, BarrierPool.Type.MobEarthLv1, BarrierPool.Type.MobWindLv1);
    }
}
