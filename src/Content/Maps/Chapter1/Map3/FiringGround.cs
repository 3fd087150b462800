/*
 * Builds a round arena whose exit has four locks: three are lit by firing rings, the fourth by a
 * won fight. The exit is built first, because BuildRings and the fight need its locks as targets.
 * It has a turned kit of its own, so lock positions are converted before the rings' glow lines are
 * drawn in the arena's space. The ring hints wait for the end of the fight and stop once the
 * grille opens.
 */
using static Game.Spirit;

namespace Content;

/// <summary>
/// A potter's wheel with three firing rings. Her weight on each lights one lamp of the door, but also the ring: she must be carried off
/// in time. The fourth lamp is for the mobs.
/// </summary>
static class FiringGround
{
    /// <summary>
    /// Rings, walls and the talk zone are placed around Center. Exit shares its z of 14, so the way
    /// out leaves straight to the left.
    /// </summary>
    static readonly Vector3 Center = new(0, 0, 14), Exit = new(-13.6f, 0, 14);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(Center - new Vector3(0, 0.08f, 1), width: 31, depth: 33);
        kit.Floor(new(0, 0, 1.6f), width: 5, depth: 7);
        kit.Terrace(Center, radius: 9);
        kit.Floor(new(-11.4f, 0, Exit.Z), width: 5, depth: 3);
        for (var i = 0; i < 5; i++)
        {
            // Gives -38, -2, 34, 70 and 106 degrees, an arc that leaves the exit at -90 open.
            // Heights alternate between 7.4 and 11, as i % 2 is taken before the product.
            var yaw = -38 + i * 36;
            kit.ShardWall(Center + Maths.Polar(yaw, 12) - Vector3.UnitY * 0.08f, width: 6.6f, height: 7.4f + i % 2 * 3.6f,
                yaw);
        }

        // Turned by -90, so local +Z points to the area's -X. The grille at local z 2.4 stands at
        // x -16, and the locks at -0.6 stand at x -13, on the arena's side.
        var gate = kit.Within("Exit", Exit, yaw: -90);
        var grille = area.KeepOpen(gate.Grille(new(0, 0, 2.4f), width: 3));
        gate.Gate(default, width: 3.4f, height: 3.8f);
        gate.Bridge(default, new(0, 0, 4), width: 2.6f, arch: 0);
        gate.Bridge(new(0, 0, 4), new(0, -2.5f, 12), width: 2.6f, arch: 0);
        var locks = gate.Locks(new(0, 0, -0.6f), width: 3.4f, grille, count: 4);
        // The order pairs rings with lamps: Ring1 lights locks[0], Ring2 locks[2] and Ring3
        // locks[1]. The last lock is left for the fight.
        BuildRings(kit, locks[0], locks[2], locks[1]);

        kit.Charger(new(-3.4f, 0, 4), SpiritType.Fire, "FireCharger");
        kit.Charger(new(3.6f, 0, 4.4f), SpiritType.Wind, "WindCharger");
        kit.Charger(new(-6, 0, 6), SpiritType.Earth, "EarthCharger");
        var fight = area.Fight(locks[3],
            new Foe(MobSpecies.Piper, SpiritType.Fire, new(-4, 0, 21)) { Patrol = [new(-6, 0, 17.5f), new(-3, 0, 21.5f)] },
            new Foe(MobSpecies.Piper, SpiritType.Wind, new(5, 0, 20.5f)) { Patrol = [new(3, 0, 21.5f), new(6.4f, 0, 17.5f)] },
            new Foe(MobSpecies.Piper, SpiritType.Earth, new(0, 0, 23.4f)),
            new Foe(MobSpecies.Clapper, SpiritType.Fire, new(0, 0, 17)));

        bool IsRingDue() => grille.IsIn("Off") && fight.IsWon;
        area.Hint("VO_P0001_HintFiringRings", afterSeconds: 25, IsRingDue, about: "Seal");
        kit.Talk(Center, size: new(31, 6, 33), "VO_P0001_HintFiringRings", IsRingDue, about: "Seal");

        kit.Pots(new(-12.6f, -0.08f, 20.4f), yaw: -50);
        kit.BowlShelf(new(-12, -0.08f, 7.6f), yaw: -120);
        kit.Bushes(height: -0.08f, (7, 0), (-7, -0.4f), (12.6f, 7), (-13, 19.6f));
        kit.Tree(new(9.6f, -0.08f, 3), height: 4.4f);
        kit.DryingRack(new(-9.6f, -0.08f, 3.6f), length: 5, yaw: -40);
        area.Bounds = Bounds.FromCenterSize(new Vector3(-4, 5, 13), new Vector3(42, 20, 36));
        // The second bridge ends 12 m beyond Exit and 2.5 lower; the area's end lies 2 m past that
        // at the same height.
        area.EndAt(Exit + new Vector3(-14, -2.5f, 0), yaw: -90);
    }

    /// <summary>A line leads from each ring to its lamp, and stays lit once the ring has done its work.</summary>
    static void BuildRings(Kit kit, params SceneObject[] lamps)
    {
        for (var i = 0; i < lamps.Length; i++)
        {
            // Three rings 5 m from the centre at 60, 180 and 300 degrees. More lamps would need
            // another step than 120, since a fourth ring would fall on the first.
            var ring = Center + Maths.Polar(60 + i * 120, 5);
            // The locks were made in the exit's turned kit, but the glow line takes points in this
            // one, hence the way through world space.
            var lamp = kit.Root.Transform.PointToLocal(lamps[i].Transform.Position);
            var bend = lamp + Vector3.UnitX * 3;
            // Starts 1.3 m from the ring's centre towards the bend, which lies 3 m in front of the
            // lamp, so the last stretch meets the door squarely.
            var line = kit.GlowLine(lamps[i], ring + (bend - ring).Normalized() * 1.3f, bend, lamp);
            kit.FiringRing(ring, line).Named($"Ring{i + 1}");
        }
    }
}
