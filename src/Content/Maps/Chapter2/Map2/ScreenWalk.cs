namespace Content;

/// <summary>What the spans of the aqueduct share.</summary>
static class ScreenWalk
{
    public const float Width = 8, Height = 12;

    /// <summary>The size of the ribs over the deck.</summary>
    const float HalfSpan = Width / 2 + 1.3f, Springing = 4.5f;

    /// <summary>
    /// A seal behind a shield wall that faces a Mask, and a charger of its weak element that works only while the partner is on the seal.
    /// </summary>
    public static SceneObject Cover(this Kit kit, Vector3 seal, Vector3 charger, Foe mask, float strength)
    {
        var toMask = (mask.At - seal).Normalized();
        var wall = kit.ShieldWall(seal + toMask * 2.2f, strength, Maths.LookRotation(toMask).Yaw(), width: 2.8f, rebuildSeconds: 25);

        // On this layer it stops only bullets: mobs see through the lattice and keep firing, and spirits fly through it.
        wall.Object.Layer = Const.LayerShieldGimmick;
        var source = kit.Charger(charger, mask.Weakness);
        var power = kit.Graph(m =>
        {
            m.State("Off", new Call(() => source.IsEnabled = false)).On(Kit.Activate, "On");
            m.State("On", new Call(() => source.IsEnabled = true)).On(Kit.Deactivate, "Off");
        });
        return kit.Seal(seal, kit.GlowLine(power, seal + (charger - seal).Normalized() * 1.2f, charger));
    }

    /// <summary>While a Mask stands, the partner asks for the seal that wakes its charger and, once she is on it, for a shot.</summary>
    public static void SealHints(this AreaBuilder area, SceneObject seal, MobSpawner mask, string setMeDownTalkId, float afterSeconds)
    {
        var place = seal.Get<FettersPlaceWatcher>()!;
        area.Hint(setMeDownTalkId, afterSeconds, when: () => IsCoverNeeded(seal, mask) && !IsCarried(), about: seal.Name);
        area.Hint("VO_P0001_HintShootMask", afterSeconds: 25, when: () => mask.LivingMob != null && place.IsLaid, about: "MaskSpawner");

        static bool IsCarried() => Partner.Instance.Fetters.Grabbable.IsBeingGrabbed;
    }

    /// <summary>The Mask stands, and the partner isn't on the seal behind the wall.</summary>
    public static bool IsCoverNeeded(SceneObject seal, MobSpawner mask) =>
        mask.LivingMob != null && !seal.Get<FettersPlaceWatcher>()!.IsLaid;

    /// <summary>A round platform to the left of the deck. Returns its centre.</summary>
    public static Vector3 Bastion(this Kit kit, float z)
    {
        var floor = new Vector3(-6.5f, -0.04f, z);
        kit.Pier(floor, radius: 3.4f, Height);
        kit.Rosette(floor, radius: 1.6f);
        kit.Lantern(floor + new Vector3(-2.2f, 0, 1.6f), height: 2.2f);
        return floor.Flat();
    }

    /// <summary>An arch across the deck, barred by a folding screen, which is returned.</summary>
    public static SceneObject BarredArch(this AreaBuilder area, float z)
    {
        var at = new Vector3(0, 0, z);
        area.Kit.Gate(at, width: 3.4f, height: 4);
        area.Kit.FlankingWalls(at, from: 1.8f, to: Width / 2 + 0.6f, height: 2.6f);
        return area.KeepOpen(area.Kit.FoldingScreen(at, width: 3.2f));
    }

    /// <summary>Two tall ribs over the deck, each with a chandelier, and garlands from one to the other.</summary>
    public static void LampArches(this Kit kit, float nearZ, float farZ)
    {
        foreach (var z in (ReadOnlySpan<float>)[nearZ, farZ]) BuildLampArch(kit, z);
        foreach (var side in Kit.Sides)
            kit.Garland(new(side * (HalfSpan - 0.8f), Springing + 2.6f, nearZ), new(side * (HalfSpan - 0.8f), Springing + 2.6f, farZ));
    }

    static void BuildLampArch(Kit kit, float z)
    {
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
