using static Game.Spirit;

namespace Tests;

/// <summary>
/// Fixture: a map with every service, on a floor of 40 × 40 m. The player starts at its centre, facing +z; the partner far behind.
/// </summary>
static class Battlefield
{
    public const string Id = "Battlefield";

    public static GameDriver Open(Action<Kit> build, ulong seed = 1)
    {
        var game = GameDriver.Boot(seed);
        TestMaps.AddScene(Id, scene => scene.Create("Map", o =>
        {
            o.Add(new Surroundings { Weather = Palette.Of(1).Weather });
            o.Add<NavSurface>();
            var kit = new Kit(o, Palette.Of(1));
            kit.Floor(default, width: 40, depth: 40);
            var settings = o.Add(new MapSettings
            {
                PlayerEntryPoint = o.Transform,
                PartnerEntryPoint = kit.Put("Aside", new Vector3(-18, 0, -18)).Transform,
            });
            var area = o.Add(new Area { _ID = 0, _PlayerStartPoint = o.Transform, _PartnerStartPoint = settings.PartnerEntryPoint });
            MapBuilder.AddServices(settings, o);
            o.Add(new Map { _MapSettings = settings, _Areas = [area] });
            build(kit);
        }));
        return game.GoTo(Id).FailOnWarnings();
    }

    /// <summary>One charger of each element, behind the player.</summary>
    public static void AddChargers(Kit kit)
    {
        foreach (var element in Enum.GetValues<SpiritType>()) kit.Charger(new((int)element * 5 - 5, 0, -6), element);
    }

    /// <summary>Shoots a spirit at a collider from close by, and waits for it to land.</summary>
    public static GameDriver Hit(this GameDriver game, Component target, SpiritType element, bool isStrong = false)
    {
        var bounds = target.Get<Collider>()!.Bounds;
        var spirit = Map.Current!.SpiritPoolManager!.GetSpiritPool(element)!.Rent();
        spirit.Transform.Position = bounds.Center - Vector3.UnitZ * (bounds.Size.Z / 2 + 0.4f);
        if (isStrong) spirit.LevelUp();
        spirit.Shoot(Vector3.UnitZ, 16);
        return game.Step(8);
    }

    public static Mob AwaitMob(this GameDriver game, MobSpawner spawner)
    {
        game.RunUntil(() => spawner.LivingMob?.NowState == Mob.MobState.Alive, seconds: 30);
        return spawner.Mob!;
    }

    public static MobSpecies Species(string name) => Array.Find(MobSpecies.All, s => s.Name == name)!;

    public static void Kill(Mob mob)
    {
        while (mob.IsAlive) mob.Damage();
    }

    public static void PutPlayerAt(Vector3 position, float yaw = 0) => Player.Instance.Transform.SetPose(position, Maths.Euler(0, yaw, 0));
}
