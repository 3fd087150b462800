using Content;

namespace Tests;

/// <summary>Fixture: a map in which spirits fly along the z axis, a metre above the floor. The player stands out of the way.</summary>
static class ShootingRange
{
    public static GameDriver Open(Action<Scene> build) => Gym.Play(scene =>
    {
        var map = scene.GetAll<Map>()[0]._MapSettings;
        map.SpiritPoolManager = SpiritModel.BuildPools(scene.Create("Spirits"));
        map.PlayerEntryPoint = map.PartnerEntryPoint =
            scene.Create("Aside", o => o.Transform.Position = new Vector3(-15, 0, -15)).Transform;
        build(scene);
    });

    public static Spirit Shoot(Spirit.SpiritType element, bool isLevelUp = false, float from = 0, float x = 0)
    {
        var spirit = Map.Current!.SpiritPoolManager!.GetSpiritPool(element)!.Rent();
        spirit.Transform.Position = new Vector3(x, 1, from);
        if (isLevelUp) spirit.LevelUp();
        spirit.Shoot(Vector3.UnitZ, 16);
        return spirit;
    }

    /// <summary>A 10 kg crate that spirits can hit, push and lift.</summary>
    public static SpiritCollisionController Crate(Scene scene, float z = 5)
    {
        var crate = SpiritTarget.Build(Gym.Box(scene, "Crate", new Vector3(0, 0.6f, z), new Vector3(1.2f), mass: 10));
        crate._WindLv2Settings.MaxHeight = 10;
        return crate;
    }
}
