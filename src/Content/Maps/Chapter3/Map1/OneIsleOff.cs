/*
 * Builds an area in which one lever does two things: it lights the lantern line to the bridge's
 * first lock and starts the ambush, which in turn opens the second lock. Build creates the line
 * and the ambush before the lever, since the lever takes both as its targets. BuildNest shapes the
 * platform on which lever and return stone stand.
 */
namespace Content;

/// <summary>The lever for the bridge is in another junk's crow's nest, which only a warp stone reaches. The ball comes meanwhile.</summary>
static class OneIsleOff
{
    /// <summary>
    /// Used twice, and both uses have to agree: it puts the junk below the nest at y 4 - 11 = -7,
    /// and it is the length of the mast drawn down from the platform.
    /// </summary>
    const float MastMetres = 11;

    static readonly Vector3 Center = new(0, 0, 4), Gate = new(-2, 0, 9.8f), Nest = new(11, 4, 20);

    public static void Build(AreaBuilder area)
    {
        const float GateYaw = -24, NestYaw = -145;
        var kit = area.Kit;
        kit.SkyJunk(Center, length: 30, beam: 13, yaw: -90);
        kit.Talk(new(0, 1, 3), size: new(14, 4, 8), "VO_P0001_SailWalk", when: ScreenText.Always);
        kit.WarpStone(new(3.4f, 0, 8), to: Nest + Maths.Polar(NestYaw, 0.2f), NestYaw + 18);
        var locks = kit.Within("Locks", Gate, GateYaw)
            .Locks(new(0, 0, -0.4f), width: 3.4f, area.EndAtRopeBridge(Gate, GateYaw, rise: -1.5f));

        var nest = kit.Within("Nest", Nest, NestYaw);
        BuildNest(nest);
        kit.FarJunk(Nest - Vector3.UnitY * MastMetres, length: 17, yaw: -75);
        var line = kit.LanternLine(locks[0], Nest + new Vector3(-2.9f, 2.1f, 0.2f), Gate + new Vector3(1.6f, 4.6f, 0.7f));
        // Stays quiet once the line is lit, and within 6 m of the nest, where the player has
        // already found the way up.
        kit.Hint(Center, size: new(30, 4, 14), "VO_P0001_HintNestLever", afterSeconds: 12,
            when: () => line.IsIn("Off") && !nest.IsPlayerWithin(metres: 6), about: "WarpStone");
        var ambush = area.RemoveOnceCleared(kit.Ambush(Center, size: default, locks[1]));
        // The alcove hides the lever from the decks.
        nest.Alcove(new(2.1f, 0, 1.5f), yaw: 55, width: 1.5f, depth: 1.2f, height: 1.5f)
            .Lever(default, yaw: 0, area.KeepSolved(line), ambush);
        // The target is in the nest's own space, so -Nest.Y cancels its height: 4 - 4 = 0, the
        // deck.
        nest.WarpStone(new(-2.2f, 0, 0.2f), to: new(1, -Nest.Y, 16.5f), arrivalYaw: 50).Named("StoneBack");
        kit.FarJunk(new(-54, 4, -16), length: 22, yaw: 70);
        area.Bounds = Bounds.FromCenterSize(new Vector3(0, 5, 9), new Vector3(40, 20, 32));
    }

    static void BuildNest(Kit nest)
    {
        const float Radius = 3.3f;
        nest.PutGround("Platform", default, 0, o =>
        {
            // The prism starts at -0.3 and is 0.3 high, so its top is at y 0, level with the paper
            // floor drawn below.
            o.Add(new HullCollider { Mesh = new MeshBuilder().At(0, -0.3f, 0).Prism(12, Radius, 0.3f).Build("Platform") });
            nest.AddStaticMesh(o, m =>
            {
                m.Lacquer(nest.Palette.Accent)
                    .Lathe(12, new(0.35f, -MastMetres), new(0.3f, -2.4f), new(Radius, -0.4f), new(Radius + 0.1f, -0.02f));
                m.Paper(Palette.Wood * 1.4f).At(0, -0.1f, 0).Prism(12, Radius - 0.1f, 0.1f).Lacquer(Palette.Gold);
                SpiritShapes.AddRing(m.At(0, 0.4f, 0), Radius, 0.07f, 0.07f, 12);
                for (var yaw = 0; yaw < 360; yaw += 30) m.From(Maths.Polar(yaw, Radius)).Prism(4, 0.05f, 0.4f);
            });
        });
        nest.Banner(new(0, 0, -2.6f), height: 7);
    }
}
