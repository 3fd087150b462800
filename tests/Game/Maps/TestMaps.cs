namespace Tests;

/// <summary>Maps built by tests, on wide, flat ground. They count as scored maps of chapter 1 with two secret points.</summary>
static class TestMaps
{
    public static void Add(string id, Action<Map>? build = null) => AddScene(id, scene => scene.Create("Map", o => o.Add<Map>(m =>
    {
        m._MapSettings = o.Add<MapSettings>(s =>
        {
            s.PlayerEntryPoint = s.PartnerEntryPoint = o.Transform;
            s.EventSpotManager = o.Add<EventSpotManager>();
        });
        m._Areas = [o.Add(new Area { _ID = 0 })];
        o.Add(new BoxCollider { Center = new Vector3(0, -0.5f, 0), Size = new Vector3(80, 1, 80) });
        o.Add<NavSurface>();
        build?.Invoke(m);
    })));

    /// <summary>Builds a map without ground or services, which loads at once.</summary>
    public static void BuildEmpty(Scene scene) => scene.Create("Map", o => o.Add(new Map { _MapSettings = o.Add<MapSettings>() }));

    public static void AddScene(string id, Action<Scene> build)
    {
        Tables.Get<MapSO>("maps").Dic[id] = new MapSO.Data
        {
            Id = id,
            ChapterNo = 1,
            ScoreClearMsTimes = [600_000, 420_000, 300_000],
            SecretPointNum = 2,
            IsOptionEnabled = true,
        };
        Catalogue.AddScene(id, build);
    }

    /// <summary>Three areas 10 m apart, and two secret points. Events sent to "Flow" collect points and clear areas.</summary>
    public static void AddWithThreeAreas(string id) => Add(id, map =>
    {
        var o = map.Object;
        map._Areas = [.. Enumerable.Range(1, 3).Select(n =>
            o.Child($"Area{n}", a => a.Transform.Position = new Vector3(0, 0, n * 10)).Add(new Area { _ID = n }))];
        foreach (var n in (ReadOnlySpan<int>)[1, 2])
            o.Child($"Secret{n}", s => s.Add(new SecretPoint { _ID = n, _MeshRoot = s.Child("Target") }));
        o.Child("Flow").Add<StateMachine>(m =>
        {
            m.State("Wait");
            m.State("Secret1", new AddSecretPoint { SecretPoint = o.Transform.Find("Secret1")!.Object });
            m.State("Secret2", new AddSecretPoint { SecretPoint = o.Transform.Find("Secret2")!.Object });
            m.State("Clear1", new ClearArea { AreaObject = map._Areas[0].Object },
                new AreaStartAction { AreaOwner = map._Areas[1].Object });
            m.State("Goal", new DetermineMapClearScoreAndRank(), new ChangeMap { MapName = "Tower" });
            foreach (var state in m.States.Skip(1)) m.On(state.Name, state.Name);
        });
    });
}
