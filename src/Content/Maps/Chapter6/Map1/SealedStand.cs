using static Content.ArrowGallery;
using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>Development: Sabi's blades seal the stand, and two Masks watch over it from the far side of the fire.</summary>
static class SealedStand
{
    const float End = 30;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildNave(kit, End);
        BuildFloor(kit, -Porch, 14);
        BuildFloor(kit, 14, 21, width: 4);
        BuildFloor(kit, 21, End);
        kit.Charger(new(-5, 0, 6), Fire, "FireCharger");
        kit.Charger(new(5, 0, 6), Wind, "WindCharger");
        kit.Charger(new(-3.4f, 0, 3.6f), Earth, "EarthCharger");
        foreach (var side in Kit.Sides)
        {
            RaiseGreatSword(kit, new(side * 6.8f, -2.4f, 17.5f + side * 0.5f), leanDegrees: side * 31);
            // Cover from the Masks, for whoever needs time to work out the blades.
            kit.SaggarStack(new(side * 3.9f, 0, 12.6f), count: 3);
            kit.Lantern(new(side * 2.7f, 0, 13.4f), height: 2);
            kit.Lantern(new(side * 3.4f, 0, 28.6f), height: 2);
            kit.Tree(new(side * 6.6f, 0, 28), height: 7);
        }

        var target = BuildHighLock(kit, End, BuildExit(area, End));
        var stand = kit.BowStand(new(0, 0, 10), target).Named("SecondStand");
        var isSealed = kit.BladeSeal(stand, Earth, Wind, Fire, Wind);
        // Whoever sets her down on the sealed stand would wait in vain for her to shoot.
        kit.Talk(default, size: new(100), "VO_P0001_HintBlades", when: () => isSealed() && AreFettersNear(stand), about: "SecondStand");
        area.Hint("VO_P0001_HintBlades", afterSeconds: 40, when: isSealed, about: "SecondStand");
        area.Hint("VO_P0001_HintBowStand", afterSeconds: 30,
            when: () => !isSealed() && stand.IsIn("Empty") && !target.IsHit.Value, about: "SecondStand");
        area.Fight(area.KeepOpen(kit.FoldingScreen(new(0, 0, End - 0.8f), width: 4.8f)),
            new Foe(MobSpecies.Mask, Fire, new(-2.4f, 0, 24)), new Foe(MobSpecies.Mask, Wind, new(2.4f, 0, 24)));
        area.EndAt(new(0, 0, End + Porch));
    }

    static bool AreFettersNear(SceneObject stand)
    {
        const float Metres = 1.5f;
        return Partner.Instance.Fetters is { Grabbable.IsBeingGrabbed: false } fetters
            && Vector3.Distance(fetters.Transform.Position, stand.Transform.Position) < Metres;
    }

    /// <summary>One of two huge swords that stand in the fire on their hilts, and cross above the causeway.</summary>
    static void RaiseGreatSword(Kit kit, Vector3 at, float leanDegrees) => kit.AddShell(at, yaw: 0, m =>
    {
        var scale = new Vector3(2.8f, 2.8f, 4.8f);
        var sword = new MeshBuilder().With(s => SwordModel.AddShape(s)).Build("Sword");
        m.Add(sword, 0, Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(Maths.Euler(-90, 0, 0))
            * Matrix4x4.CreateTranslation(0, 3.8f, 0) * Matrix4x4.CreateFromQuaternion(Maths.Euler(0, 0, leanDegrees)));
    });
}
