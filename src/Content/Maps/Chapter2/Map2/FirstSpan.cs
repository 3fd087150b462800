/*
 * Builds the first span, a deck from z -4 to 29 with a barred arch at 27. The partner on the seal
 * powers the charger of the Mask's weak element, and the fight controls the arch's screen. Hints
 * follow the state of the seal and the Mask's spawner, so both must exist first.
 */
using static Content.ScreenWalk;
using static Game.Spirit;

namespace Content;

/// <summary>Introduction: one Mask straight ahead, and one stout wall to set the partner behind.</summary>
static class FirstSpan
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildCave(kit);
        kit.Aqueduct(new(0, 0, -4), Width, length: 33, Height);
        kit.Wall(new(0, 0, -3.8f), Width, height: 3);
        kit.LampArches(nearZ: 6, farZ: 21);

        var mask = new Foe(MobSpecies.Mask, SpiritType.Fire, new(-2.2f, 0, 23));
        // Cover sets the wall 2.2 m from the seal towards the Mask, here at about (1.0, 0, 11.6),
        // so moving either one moves the wall.
        var seal = kit.Cover(seal: new(1.6f, 0, 9.5f), charger: new(-2, 0, 10.5f), mask, strength: 144);
        kit.Charger(new(-3.2f, 0, 6.5f), SpiritType.Wind, "WindCharger");
        var fight = area.Fight(area.BarredArch(z: 27), mask,
            new Foe(MobSpecies.Piper, SpiritType.Wind, new(2.4f, 0, 24)) { Patrol = [new(2.8f, 0, 20), new(0.8f, 0, 24.6f)] });
        // Picks the Mask's spawner by position, so the Mask has to stay the first foe given to
        // Fight.
        var threat = fight.Spawners[0];
        kit.Talk(new(0, 1, 3), size: new(Width, 4, 10), "VO_P0001_ScreenWalk", when: () => IsCoverNeeded(seal, threat),
            about: "ShieldWall");
        area.SealHints(seal, threat, "VO_P0001_HintCover", afterSeconds: 20);

        // Its mouth faces the way.
        var bastion = kit.Bastion(z: 15.5f);
        kit.FallenJar(bastion + new Vector3(0.5f, -0.04f, 0.6f), yaw: -30, secretId: 1);
        area.Marker("SecretView", new(-3.2f, 0, 8.8f));
        area.EndAt(new(0, 0, 29));
    }

    static void BuildCave(Kit kit)
    {
        var middle = new Vector3(0, -Height, 50);
        kit.BlackWater(middle);
        kit.Dripstones(middle, nearest: 56, clearance: Height + 15, stretch: 45);
        kit.LakeLamps(middle, inner: 12, outer: 60, count: 70, isLit: true);
        // Height grows with y so that the piers reach the water at -12: 9 - 21 = -12 here, and
        // -5.5 - 7 = -12.5 for the next.
        kit.FarAqueduct(new(-30, 9, -20), yaw: 4, length: 150, height: Height + 9, leaks: [40, 70, 100, 120]);
        kit.FarAqueduct(new(-70, -5.5f, 40), yaw: 80, length: 150, height: Height - 5);
        kit.JarTown(new(36, -Height, 26), radius: 15, terraces: 3);
        kit.JarTown(new(44, -Height, 78), radius: 22, terraces: 5);
    }
}
