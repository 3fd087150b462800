using static Game.Spirit;

namespace Content;

/// <summary>Blocks too heavy for the magnet alone: the player can lift them only while holding the partner's hand.</summary>
static class HeavyCourt
{
    const float HeavyMass = 40;
    const float UpperY = 2.4f;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGround(kit);
        var door = area.KeepOpen(kit.Door(new(0, UpperY, 27), width: 3.4f, height: 3.4f));
        var locks = kit.Locks(new(0, UpperY, 27), width: 3.4f, door);

        // Introduction: block and plate lie to the left and right of the seal.
        kit.HandSeal(new(0, 0, 7)).Named("LowerSeal");
        kit.Plaque(new(3, 0, 6.4f), "Level.Text.Hand", yaw: 24);
        area.Block(new(-5.6f, 0, 10.4f), size: 1.2f, yaw: 14).Named("NearBlock");
        kit.Plate(new(5.6f, 0, 11), mass: HeavyMass, locks[0]).Named("LowerPlate");

        // Challenge: the second plate is on the upper level, so its block has to be fetched from there.
        kit.HandSeal(new(0, UpperY, 21.6f)).Named("UpperSeal");
        area.Block(new(-6.4f, 0, 1.6f), size: 1.2f, yaw: -20).Named("FarBlock");
        kit.Plate(new(-5.4f, UpperY, 20.2f), mass: HeavyMass, locks[1]).Named("UpperPlate");

        kit.Charger(new(-2.6f, -0.08f, 4.6f), SpiritType.Earth);
        kit.Charger(new(6.6f, -0.08f, 3.4f), SpiritType.Wind);
        area.Fight(area.KeepOpen(kit.FoldingScreen(new(0, UpperY, 26.2f), width: 4.8f)),
            new Foe(MobKind.Clapper, SpiritType.Wind, new(6.5f, 0, 14)),
            new Foe(MobKind.Clapper, SpiritType.Earth, new(-8, 0, 15)));

        kit.Bridge(new(0, UpperY, 30), new(-7, UpperY + 1, 40.5f), width: 2.6f, arch: 0.6f);
        area.EndAt(new(-7.4f, UpperY + 1, 41), yaw: -30);
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 8.4f), width: 26, depth: 25);
        kit.Floor(new(0, 0, 8), width: 5, depth: 15);
        kit.Isle(new(0, UpperY - 0.08f, 24), width: 23, depth: 15);
        kit.Steps(new(0, 0, 12.7f), width: 5, height: UpperY);
        kit.Floor(new(0, UpperY, 23.6f), width: 5, depth: 9);
        kit.FlankingWalls(new(0, UpperY, 27), from: 2.3f, to: 11.3f, height: 2.8f);
        foreach (var side in Kit.Sides)
        {
            kit.Column(new(side * 4, 0, 2), height: 4.8f, radius: 0.45f, isBroken: side < 0);
            kit.Lantern(new(side * 3.4f, UpperY, 18.2f));
        }
        kit.Tree(new(9.6f, -0.08f, 4.6f), height: 5);
        kit.Tree(new(-9.4f, -0.08f, 5), height: 4.4f);
        kit.Petals(new(0, 0, 12), width: 20);
        kit.Meadow(height: -0.08f, (-6.4f, 3), (7, 7.6f), (-9, 12));
    }
}
