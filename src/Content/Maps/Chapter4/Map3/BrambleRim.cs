/*
 * Builds a fight on ground that sprouts thorns, with a folding screen across the exit until the
 * fight is won. Control runs from the fight outwards: its losses can wake the thorns, its win
 * opens the screen and sends the thorns to rest, and the talk and hint watch it too. The screen
 * must therefore exist before the fight, and the fight before the thorns.
 */
using static Content.UndergrowthPieces;
using static Game.Spirit;

namespace Content;

/// <summary>Thorns sprout wherever she rests. She must be moved between shots.</summary>
static class BrambleRim
{
    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 11), width: 24, depth: 32);
        kit.Floor(new(0, 0, -1), width: 4.4f, depth: 4.4f);
        var exit = area.EndAtBridge(new(0, 0, 25.8f), yaw: 0, rise: -2.5f);
        var screen = area.KeepOpen(exit.FoldingScreen(TempleAreaPieces.Barrier));

        var fight = area.Fight(screen,
            new Foe(MobSpecies.Clapper, SpiritType.Fire, new(-4, 0, 18)) { Patrol = [new(-5.5f, 0, 19.5f), new(-2, 0, 16)] },
            new Foe(MobSpecies.Clapper, SpiritType.Earth, new(4, 0, 20)),
            new Foe(MobSpecies.Top, SpiritType.Fire, new(0, 0, 23)) { Patrol = [new(-3.4f, 0, 22), new(3.4f, 0, 23.6f)] });
        // The ground sleeps until the player sets out or fells a mob, so that nobody is hurt while looking around.
        var thorns = kit.SproutingThorns(new(0, 0, 11), size: new(24, 2, 32), wakes: () => fight.HasLosses || HasLeftLanding(kit.Root));
        // The thorns have no end of their own here: this event is what stops them after the win.
        area.WhenSolved(() => fight.IsWon, Kit.SendEventTo(Kit.Deactivate, thorns));
        kit.Talk(new(0, 1, 1), size: new(16, 4, 10), "VO_P0001_HostileGround", when: () => !fight.IsWon);
        // The first test keeps her quiet while the ground still sleeps, the second once the fight
        // is won.
        area.Hint("VO_P0001_HostileGround", afterSeconds: 30, when: () => !thorns.IsIn("Asleep") && !fight.IsWon);
        // Two of the three mobs are weak to Fire and come at once.
        kit.Charger(new(-3.4f, 0, 6), SpiritType.Fire, "FireCharger");
        kit.Charger(new(-4.9f, 0, 4.8f), SpiritType.Fire, "TwinCharger");
        kit.Charger(new(4.4f, 0, 7), SpiritType.Earth, "EarthCharger");

        area.SecretInStump(new(-5.6f, -0.08f, 17.6f), yaw: -20, id: 1);
        kit.HollowStump(new(7.6f, -0.08f, 15), yaw: 80);

        // The arches grow and turn with z: at 4 the height is 7.3 and the yaw -4, at 12 they are
        // 8.9 and 4.
        foreach (var z in (float[])[4, 12]) kit.RootArch(new(0, 0, z), width: 20, height: 6.5f + z * 0.2f, yaw: z - 8);
        foreach (var side in Kit.Sides)
        {
            kit.SurfaceRoot(new(side * 2.6f, 0, 2), new(side * 2.8f, 0, 25));
            kit.SurfaceRoot(new(side * 7, 0, 1), new(side * 5, 0, 23));
            kit.GreatMushroom(new(side * 7.6f, 0, 9.5f + side), height: 3.8f + side * 0.5f);
            kit.GreatMushroom(new(side * 6.4f, 0, 22.6f), height: 4.4f - side * 0.6f);
            // Each centre is shifted to the opposite side, which flattens the arc along the edge.
            // For a side of 1 it is centred at x -5 and reaches x 10, within the isle's half width
            // of 12.
            kit.Border(new(side * -5, 0, 11), radius: 15, fromYaw: side * 90 - 52, toYaw: side * 90 + 52, Fern, Fern, Mushrooms);
            kit.Patch(new(side * 6, 0, 8.6f + side * 2.4f), radius: 1.2f, Mushrooms, Fern);
        }
    }

    /// <summary>
    /// Measured in the area's own space, so it holds wherever the area is placed or turned. The
    /// landing's floor ends at z 1.2, which leaves a short margin before the thorns wake.
    /// </summary>
    static bool HasLeftLanding(SceneObject area) =>
        area.Transform.PointToLocal(Player.Instance.Transform.Position).Z > 3;
}
