using Content;
using Game;

namespace Bench;

/// <summary>A map in the full game: one flat isle, plus whatever a benchmark builds on it.</summary>
static class BenchMap
{
    static GameDriver? _game;

    public static GameDriver Enter(string id, float size, Action<Kit> build) => StartLoading(id, size, build).Arrive();

    public static GameDriver StartLoading(string id, float size, Action<Kit> build)
    {
        Leave();
        var game = _game = GameDriver.Boot();
        Tables.Get<MapSO>("maps").Dic[id] = new MapSO.Data { Id = id };
        Catalogue.AddScene(id, scene => scene.Create("Map", o =>
        {
            var kit = new Kit(o, Palette.Of(1));
            kit.Isle(Vector3.Zero, size, size);
            o.Add<NavSurface>();
            o.Add(new Map
            {
                _MapSettings = o.Add(new MapSettings
                {
                    PlayerEntryPoint = o.Child("Entry").Transform,
                    PartnerEntryPoint = o.Child("Aside", a => a.Transform.Position = new Vector3(-10, 0, -10)).Transform,
                    SpiritPoolManager = SpiritModel.BuildPools(o.Child("Spirits")),
                }),
            });
            build(kit);
        }));
        GameManager.Instance.ChangeMap(id, option: GameManager.DefaultMapChangeOption);
        return game;
    }

    /// <summary>Shuts down the game started last.</summary>
    public static void Leave()
    {
        _game?.Dispose();
        _game = null;
    }
}
