using static Game.Spirit;

namespace Content;

/// <summary>What the spans of the aqueduct share.</summary>
static class ScreenWalk
{
    public const float Width = 8, Height = 12;
    /// <summary>How far from the middle of the deck a bastion's centre lies.</summary>
    public const float BastionX = 6.5f;

    /// <summary>
    /// A seal behind a shield wall that faces a Mask, and a charger that works only while the partner is on the seal.
    /// </summary>
    public static SceneObject Cover(this Kit kit, Vector3 seal, Vector3 mask, Vector3 charger, SpiritType element, float strength)
    {
        var toMask = (mask - seal).Normalized();
        var wall = kit.ShieldWall(seal + toMask * 2.2f, strength, Maths.LookRotation(toMask).Yaw(), width: 3.5f, rebuildSeconds: 25);
        // On this layer it stops only bullets: mobs see through the lattice and keep firing, and spirits fly through it.
        wall.Object.Layer = Const.LayerShieldGimmick;

        var source = kit.Charger(charger, element);
        kit.Seam(seal + (charger - seal).Normalized() * 1.1f, charger);
        return kit.Seal(seal, kit.Graph(m =>
        {
            m.State("Off", new Call(() => source.IsEnabled = false)).On(Kit.Activate, "On");
            m.State("On", new Call(() => source.IsEnabled = true)).On(Kit.Deactivate, "Off");
        }));
    }

    /// <summary>A round platform beside the deck; side is -1 for the left, 1 for the right. Returns its centre.</summary>
    public static Vector3 Bastion(this Kit kit, int side, float z)
    {
        kit.Pier(new(side * BastionX, -0.04f, z), radius: 3.4f, Height);
        kit.Lantern(new(side * (BastionX + 2.2f), -0.04f, z + 1.6f), height: 2.2f);
        return new Vector3(side * BastionX, 0, z);
    }

    /// <summary>An arch across the deck, barred by a folding screen, which is returned.</summary>
    public static SceneObject BarredArch(this AreaBuilder area, float z)
    {
        var at = new Vector3(0, 0, z);
        area.Kit.Gate(at, width: 3.4f, height: 4);
        area.Kit.FlankingWalls(at, from: 1.8f, to: Width / 2 + 0.6f, height: 2.6f);
        return area.KeepOpen(area.Kit.FoldingScreen(at, width: 3.2f));
    }

    /// <summary>A tall rib over the deck with a chandelier.</summary>
    public static void LampArch(this Kit kit, float z)
    {
        const float HalfSpan = Width / 2 + 1.3f, Springing = 4.5f;
        kit.AddShell(new(0, 0, z), 0, m =>
        {
            Masonry.AddArch(m.Paper(kit.Palette.Clay), Vector3.UnitY * Springing, HalfSpan, HalfSpan, new(0.7f, 0.6f), stones: 13);
            foreach (var side in Kit.Sides)
                m.Paper(kit.Palette.Stone).At(side * HalfSpan, 0, 0)
                    .Lathe(8, new(0.9f, -Height), new(0.7f, 0.4f), new(0.4f, 0.8f), new(0.36f, Springing - 0.5f), new(0.66f, Springing));
        });
        kit.Chandelier(new(0, 6, z), cord: Springing + HalfSpan - 6);
    }
}
