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
        var hint = kit.Hint(new(0, 1, 12), size: new(Width, 4, End), "VO_P0001_HintTwoShutters", afterSeconds: 55);
        var near = kit.Grille(new(0, 0, 14), width: 2.4f, height: 2.6f);
        var far = kit.Grille(new(0, 0, 18), width: 3.2f, height: 3);
        var solved = kit.Graph(m =>
        {
            // The grilles stay down, or the far one would rise in the player's way as soon as they leave its plate.
            m.State("Wait").On(Kit.Activate, "Hold");
            m.State("Hold", new Call(() => Array.ForEach([near, far], grille => grille.Get<StateMachine>()!.On(Kit.Deactivate, null))));
        });
        var target = kit.ArrowTarget(new(0, 0, 22.5f), yaw: 0, BuildExit(area, End), hint, solved);
        kit.BowStand(new(0, 0, 7), target).Named("ThirdStand");

        // The plates lie at the ends of golden seams that lead from their grilles.
        kit.Plate(new(-5, 0, 11), mass: 8, near).Named("CratePlate");
        kit.Seam(new(-4.2f, 0, 11.4f), new(-1.3f, 0, 14), width: 0.14f);
        kit.Plate(new(5, 0, 15), mass: 0, far).Named("StandingPlate");
        kit.Seam(new(4.2f, 0, 15.4f), new(1.7f, 0, 18), width: 0.14f);
        kit.Ledge(new(-5.4f, 0, 17), width: 1.4f, depth: 1.4f, height: 2.2f);
        area.Crate(new(-5.4f, 2.2f, 17));
        kit.SaggarStack(new(5.4f, 0, 21), count: 5);
        kit.Chandelier(new(0, 7, 17), radius: 4.6f, drop: 13);

        kit.Charger(new(4.6f, 0, 5), Earth, "LastCharger");
        area.Fight(area.KeepOpen(kit.FoldingScreen(new(0, 0, End - 0.8f), width: 4.8f)), new Foe(MobKind.Mask, Earth, new(3.6f, 0, 24)));
        foreach (var side in Kit.Sides)
        {
            kit.WareShelf(new(side * 7.6f, 0, 7), width: 4.6f, tiers: 5, yaw: 90);
            kit.WareShelf(new(side * 6, 0, 27.2f), width: 4, tiers: 6);
            kit.Lantern(new(side * 2, 0, 22.5f), height: 2.4f);
            kit.Lantern(new(side * 3, 0, 9), height: 1.6f);
        }
        // Between the saggars and the wall.
        kit.SecretTarget(new(6.25f, 2.2f, 21.7f), id: 2, yaw: -130).Named("SaggarSecret");
        area.Marker("SaggarView", new(7.4f, 0, 24.4f));
        BuildSanctum(area, new Vector3(0, 0, End + SanctumDistance));
    }

    static void BuildSanctum(AreaBuilder area, Vector3 center)
    {
        var kit = area.Kit;
        kit.GlazeFloor(center + new Vector3(0, -0.01f, 0.4f), SanctumDistance + 1);
        kit.Rotunda(center, SanctumDistance, Height, sides: 8, without: 4);
        kit.KilnCupola(center with { Y = Height }, SanctumDistance + 0.4f, height: 7, ribs: 8);
        foreach (var side in Kit.Sides) kit.Lantern(center + new Vector3(side * 2.4f, 0, 3), height: 2);
        area.EndAtGoal(center + Vector3.UnitZ * 2);
    }
}
