using static Content.Kit;
using static Game.Spirit;

namespace Content;

/// <summary>
/// This balance is loaded already, and holds the way across aloft: its block has to come off. The same block then lights the last isle
/// from an altar.
/// </summary>
static class LastLight
{
    /// <summary>Half the way that pan and stepping isle travel.</summary>
    const float Travel = 2.2f;

    static readonly Vector3 Crossing = new(0, 0, 22), Altar = new(-5.4f, 0, 39);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 6.6f), width: 20, depth: 19);
        kit.Floor(new(0, 0, 6.6f), width: 6, depth: 17);
        kit.Talk(new(0, 1, 4), size: new(20, 4, 8), "VO_P0001_LastLight", when: ScreenText.Always);
        foreach (var side in Sides)
        {
            kit.Lantern(new(side * 3.5f, -0.08f, 2), height: 2);
            kit.HangingTower(new(side * 21, 27, 32), width: 8, floors: 6);
            kit.HangingTower(new(side * 24, 22, 62), width: 9, floors: 5);
        }
        kit.Tree(new(7.4f, -0.08f, 6), height: 5.4f);
        kit.Meadow(height: -0.08f, (-6.4f, 3), (6, 2), (-7, 9));

        var crossing = BuildCrossing(area);
        var altar = BuildLastIsle(area);
        // The block may have been left on the near side.
        kit.HandSeal(new(-1, 0, 10), isNeeded: () => altar.IsIn("Dark")).Named("QuaySeal");
        area.Hint("VO_P0001_HintUnload", afterSeconds: 35, when: () => crossing.IsIn("Far"), about: "Counterweight");
        area.Hint("VO_P0001_HintAltar", afterSeconds: 35, when: () => crossing.IsIn("Near") && altar.IsIn("Dark"), about: "AltarPlate");
        area.Bounds = Bounds.FromCenterSize(new Vector3(-3, 7, 22), new Vector3(30, 18, 52));
    }

    static SceneObject BuildCrossing(AreaBuilder area)
    {
        const float Height = 11.4f, PanLow = 0.8f;
        var kit = area.Kit;
        var isle = area.Ferry(from: Crossing + Vector3.UnitY * 2 * Travel, to: Crossing, width: 6, depth: 6,
            near: new(0, 0.02f, 15.2f), far: new(0, 0.02f, 28.8f));
        new Kit(isle, kit.Palette).AddStaticMesh(isle, m => BalancePiece.AddCords(m, new Vector3(2.2f, 0, 2.2f), Height - Travel));

        var portal = Crossing - Vector3.UnitX * BalancePiece.ArmMetres;
        kit.Isle(portal, width: 6.4f, depth: 4);
        var balance = kit.Balance(portal, Height);
        balance.TargetRise = () => isle.Transform.LocalPosition.Y - Travel;
        balance.MetresPerSecond = float.MaxValue;
        var release = kit.Graph(m =>
        {
            m.State("Settling").On(Activate, "Loaded");
            m.State("Loaded").On(Deactivate, "Released");
            m.State("Released", SendEventTo(Activate, isle));
        }, "Release");
        kit.BalancePan(balance, side: -1, PanLow + Travel, release);
        // A lost block returns to where it started, and lands on this rock once the pan has risen.
        var rock = portal - Vector3.UnitX * BalancePiece.ArmMetres;
        kit.Isle(rock, width: 4.4f, depth: 4.4f);
        area.Block(rock + Vector3.UnitY * (PanLow + 0.05f), size: 1.2f).Named("Counterweight");
        return isle;
    }

    /// <summary>Returns the graph that lights the lamps and unlocks the goal.</summary>
    static SceneObject BuildLastIsle(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 38), width: 21, depth: 20);
        kit.Floor(new(0, 0, 37.6f), width: 6, depth: 17);
        // From the crossing, the sun stands within it.
        kit.GreatHoop(new(0, 9.4f, 49), radius: 9);
        var goal = area.EndAtGoal(new(0, 0, 43), isLocked: true);
        float[] rows = [41, 44];
        var lamps = Sides.SelectMany(side => rows.Select(z => kit.Lamp(new(side * 3.5f, -0.08f, z), height: 1.6f))).ToArray();
        var evening = kit.Graph(m =>
        {
            m.State("Dark").On(Activate, "Lit");
            m.State("Lit", SendEventTo(Activate, [goal, .. lamps]));
        }, "Evening");

        kit.HandSeal(new(1, 0, 33), isNeeded: () => evening.IsIn("Dark")).Named("AltarSeal");
        kit.Ledge(Altar - Vector3.UnitY * 0.08f, width: 2.6f, depth: 2.6f, height: 1.08f);
        kit.GreatHoop(Altar + new Vector3(0, 2.8f, 1.15f), radius: 1.7f);
        kit.Plate(Altar + Vector3.UnitY, mass: 40,
            kit.GlowLine(evening, Altar + Vector3.UnitX * 1.3f, new(-2.4f, 0, 39), new(-1.4f, 0, 41.4f)))
            .Named("AltarPlate");
        kit.Charger(new(6, -0.08f, 37), SpiritType.Wind);
        kit.SecretTarget(new(-3.5f, 0.95f, rows[0] - 0.2f), id: 2);
        area.Marker("SecretView", new(-1, 0, 35));
        return evening;
    }
}
