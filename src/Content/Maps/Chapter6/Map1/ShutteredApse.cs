/*
 * Lays out the last hall and the round sanctum behind its door. The stand, two grilles and the
 * arrow target share the line x = 0, and a hit on the target opens the exit. Each grille is worked
 * by its own plate, one meant for the crate and one for the player. BuildSanctum then places the
 * goal beyond the exit.
 */
using static Content.ArrowGallery;
using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>Twist: two grilles stand in her line of fire. There is one crate, so the player must be the second weight.</summary>
static class ShutteredApse
{
    const float End = 28, SanctumDistance = 5;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildNave(kit, End);
        BuildFloor(kit, -Porch, End);
        var target = kit.ArrowTarget(new(0, 0, 22.5f), yaw: 0, BuildExit(area, End));
        var stand = kit.BowStand(new(0, 0, 7), target).Named("ThirdStand");
        area.Hint("VO_P0001_HintBowStand", afterSeconds: 45, when: () => stand.IsIn("Empty") && !target.IsHit.Value, about: "ThirdStand");
        // Takes over from the hint above once the stand is in use: the two conditions test the
        // same state in opposite ways, so they can't both hold.
        area.Hint("VO_P0001_HintTwoShutters", afterSeconds: 40,
            when: () => !stand.IsIn("Empty") && !target.IsHit.Value, about: "CratePlate");

        var near = kit.Grille(new(0, 0, 14), width: 2.4f, height: 2.6f);
        var far = kit.Grille(new(0, 0, 18), width: 3.2f, height: 3);
        // The plate acts on the glow line, which is given the grille in turn. The line's last
        // point lies just outside the frame: the grille is 2.4 wide, so its edge is at -1.2 and
        // the line stops at -1.3.
        kit.Plate(new(-5, 0, 11), mass: 8, kit.GlowLine(near, new(-4.4f, 0, 11.6f), new(-2, 0, 14), new(-1.3f, 0, 14))).Named("CratePlate");
        kit.Plate(new(5, 0, 15), mass: 0, kit.GlowLine(far, new(4.4f, 0, 15.6f), new(2, 0, 18), new(1.7f, 0, 18))).Named("StandingPlate");
        kit.Ledge(new(-5.4f, 0, 17), width: 1.4f, depth: 1.4f, height: 2.2f);
        // Rests on top of the ledge, so its height must follow the ledge's 2.2.
        area.Crate(new(-5.4f, 2.2f, 17));
        kit.SaggarStack(new(5.4f, 0, 21), count: 5);
        kit.Chandelier(new(0, 7, 17), radius: 4.6f, drop: 13);

        kit.Charger(new(4.6f, 0, 5), Earth, "LastCharger");
        area.Fight(area.KeepOpen(kit.FoldingScreen(new(0, 0, End - 0.8f), width: 4.8f)),
            new Foe(MobSpecies.Mask, Earth, new(3.6f, 0, 24)), new Foe(MobSpecies.Mask, Earth, new(-3.6f, 0, 24)));
        foreach (var side in Kit.Sides)
        {
            kit.WareShelf(new(side * 7.6f, 0, 7), width: 4.6f, tiers: 5, yaw: side * 90);
            kit.WareShelf(new(side * 6, 0, 27.2f), width: 4, tiers: 6);
            kit.Lantern(new(side * 2, 0, 22.5f), height: 2.4f);
            kit.Lantern(new(side * 3, 0, 9), height: 1.6f);
        }
        // On the saggars.
        kit.SecretTarget(new(5.19f, 1.9f, 19.96f), id: 2, yaw: 18);
        area.Marker("SecretView", new(3.4f, 0, 14));
        // The centre lies one SanctumDistance past the exit, so the near side of the rotunda falls
        // on the hall's end wall.
        BuildSanctum(area, new Vector3(0, 0, End + SanctumDistance));
    }

    static void BuildSanctum(AreaBuilder area, Vector3 center)
    {
        var kit = area.Kit;
        // Lowered by a centimetre because it overlaps the hall's floor: its centre is at z = 33.4
        // and it reaches out 6, to 27.4, while that floor runs on to 28.
        kit.GlazeFloor(center + new Vector3(0, -0.01f, 0.4f), SanctumDistance + 1);
        kit.Rotunda(center, SanctumDistance, Height, sides: 8, without: 4);
        kit.KilnCupola(center with { Y = Height }, SanctumDistance + 0.4f, height: 7, ribs: 8);
        foreach (var side in Kit.Sides) kit.Lantern(center + new Vector3(side * 2.4f, 0, 3), height: 2);
        area.EndAtGoal(center + Vector3.UnitZ * 2);
    }
}
