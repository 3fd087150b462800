namespace Tests;

/// <summary>A test map in the full game: a flat floor plus whatever the test builds. The player starts at its centre.</summary>
static class Gym
{
    public static float WalkSpeed => Player.Instance.MoveInputDevice!._FreeMoveAction!._WalkSpeed;

    public static GameDriver Play(Action<Scene> build, params SpawnObjectManager.PoolOrder[] pools)
    {
        var game = GameDriver.Boot();
        Tables.Get<MapSO>("maps").Dic["Gym"] = new MapSO.Data { Id = "Gym" };
        Catalogue.AddScene("Gym", scene =>
        {
            scene.Create("Map", o => o.Add(new Map
            {
                _MapSettings = o.Add(new MapSettings
                {
                    PlayerEntryPoint = o.Child("Entry").Transform,
                    SpawnObjectManager = o.Child("Pools").Add(new SpawnObjectManager { _PoolOrders = pools }),
                }),
            }));
            Box(scene, "Floor", new Vector3(0, -0.5f, 0), new Vector3(40, 1, 40), build: o => o.Add<NavSurface>());
            build(scene);
        });
        GameManager.Instance.ChangeMap("Gym", option: GameManager.DefaultMapChangeOption);
        game.Arrive();
        return game;
    }

    public static SceneObject Box(Scene scene, string name, Vector3 at, Vector3 size, float mass = 0, bool isTrigger = false,
        Action<SceneObject>? build = null) =>
        scene.Create(name, o =>
        {
            o.Transform.Position = at;
            if (mass > 0) o.Add(new Body { Mass = mass });
            o.Add(new BoxCollider { Size = size, IsTrigger = isTrigger });
            build?.Invoke(o);
        });

    /// <summary>Adds a state machine that runs an action in state "Wait", and goes to the state of the same name on each event.</summary>
    public static void AddListener(SceneObject o, FsmAction action, params string[] events) => o.Add<StateMachine>(m =>
    {
        m.State("Wait", action);
        foreach (var name in events)
        {
            m.State(name);
            m.On(name, name);
        }
    });
}
