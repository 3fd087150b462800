/*
 * Builds an area whose exit stands on a tower behind a grille with three locks. Build lays the
 * ground and the tower, then ties each plate to one lock by a glow line, so that the grille needs
 * all three crates. BuildCage and BuildNeedle place the second and third crate, and each returns
 * the object whose state or position Build reads to choose a hint. Inside BuildCage runs a smaller
 * puzzle of the same kind: a Fire spirit shot through the right hoop strikes a gong, whose lantern
 * line opens the cage.
 */
using static Game.Spirit;

namespace Content;

/// <summary>
/// Three plates need three crates: one on a pillar, one in a cage whose gong stands in a carousel of hoops, one hidden behind the tower.
/// </summary>
static class ThreePlates
{
    /// <summary>
    /// The radius also fixes the tower's front, at z 35 - 7.15 = 27.85, just within the edge of the
    /// lawn at 28.4. The lift and the secret target beside it are placed by plain numbers to suit,
    /// so they have to be moved along with it.
    /// </summary>
    const float TowerHeight = 8, TowerRadius = 7.15f;

    /// <summary>The plates need more than the fetters weigh.</summary>
    const float CrateMassKg = 15, PlateMassKg = 14;

    static readonly Vector3 Gate = new(0, 0, 23.6f), Tower = new(0, 0, 35), Needle = new(17.5f, 4.6f, 15), Carousel = new(-18.5f, 0, 13);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGround(kit);
        BuildTower(kit);
        var gate = area.KeepOpen(kit.Grille(Gate, width: 2.8f));
        var locks = kit.Locks(Gate, width: 2.8f, gate, count: 3);
        kit.FlankingWalls(Gate, from: 1.5f, to: 12.5f, height: 2);
        // The locks are not handed out in the order of the plates, but each index from 0 to 2 has
        // to be used once, or the grille could not open.
        AddPlate("LeftPlate", new(-4.6f, 0, 12), locks[2]);
        AddPlate("MiddlePlate", new(0, 0, 14.4f), locks[0]);
        AddPlate("RightPlate", new(4.6f, 0, 12), locks[1]);

        kit.Ledge(new(-7.4f, -0.08f, 19), width: 1.4f, depth: 1.4f, height: 4.1f);
        kit.GreatHoop(new(-7.4f, 5.1f, 19.6f), radius: 1.3f);
        // The pillar's top is at -0.08 + 4.1 = 4.02, so the crate starts 0.03 above it.
        area.Crate(new(-7.4f, 4.05f, 19), size: 0.75f, mass: CrateMassKg).Named("PillarCrate");
        var cage = BuildCage(area);
        var farCrate = BuildNeedle(area).Transform;
        // Taken while building, before anybody can move the crate, so that IsFetched can measure
        // how far it has come since. Both are world positions.
        var hidingPlace = farCrate.Position;

        bool IsFetched() => Vector3.Distance(farCrate.Position, hidingPlace) > 2;
        // The three conditions exclude each other, so one hint at most is due: first the carousel
        // while the cage is shut, then the far crate until it has been moved more than 2 m, then
        // the plates until the gate opens.
        area.Hint("VO_P0001_HintCarousel", afterSeconds: 45, when: () => cage.IsIn("Off"), about: "Carousel");
        area.Hint("VO_P0001_HintFarCrate", afterSeconds: 45,
            when: () => cage.IsIn("On") && !IsFetched() && gate.IsIn("Off"), about: "WarpStone");
        area.Hint("VO_P0001_HintThreePlates", afterSeconds: 45,
            when: () => cage.IsIn("On") && IsFetched() && gate.IsIn("Off"), about: "MiddlePlate");
        area.EndAt(new(0, TowerHeight, 39));

        void AddPlate(string name, Vector3 at, SceneObject opens)
        {
            // The line's points are in the kit's space, so the lock's world position is converted
            // first. The line then runs from 0.8 beyond the plate to a bend at z 17 in line with
            // the lock, and straight on to it; for the left plate it starts at (-4.6, 0, 12.8).
            var lamp = kit.Root.Transform.PointToLocal(opens.Transform.Position);
            kit.Plate(at, PlateMassKg, kit.GlowLine(opens, at + Vector3.UnitZ * 0.8f, lamp with { Z = 17 }, lamp)).Named(name);
        }
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 4), width: 15, depth: 11);
        // One centimetre higher than the isle before it, because the two overlap from about z 2.4
        // to 9.5 and their tops would otherwise lie in the same plane.
        kit.Isle(new(0, -0.07f, 15.4f), width: 27, depth: 26);
        kit.Floor(new(0, 0, 13), width: 12, depth: 9);
        kit.Floor(new(0, 0, 22.4f), width: 7.4f, depth: 9.8f);
        kit.GreatHoop(new(0, 2, 6), radius: 4.2f);
        foreach (var side in Kit.Sides)
            Kit.AddSolidBox(kit.Put("HoopFoot", new(side * 4, 0, 6)), Vector3.UnitY, new Vector3(0.8f, 2, 0.5f));
        kit.Tree(new(9.4f, -0.08f, 7), height: 4.8f);
        kit.Tree(new(-9.6f, -0.08f, 7), height: 4.2f);
        kit.Petals(new(0, 0, 14), width: 20);
        kit.Meadow(height: -0.08f, (-7, 6), (11, 20), (-10, 21), (10, 12));
    }

    /// <summary>A drum of paper on hoops, like a huge lantern. The exit stands on top, within a great hoop.</summary>
    static void BuildTower(Kit kit)
    {
        const float Depth = 5;
        kit.PutGround("Tower", Tower, 0, o =>
        {
            // The collider reaches from 5 below the ground up to TowerHeight, 13 in all. It is a
            // plain prism, while the paper drawn below tapers under y -1.
            var drum = new MeshBuilder().At(0, -Depth, 0).Prism(20, TowerRadius, TowerHeight + Depth).Build("Tower");
            o.Add(new HullCollider { Mesh = drum });
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(Palette.Paper, 0.3f)
                    .Lathe(20, new(1, -Depth - 3), new(5, -Depth), new(TowerRadius, -1), new(TowerRadius, TowerHeight - 0.1f));
                m.Lacquer(kit.Palette.Accent);
                // The rings sit at -1, 0.1, 1.2 and so on up to 7.8. Only that last one is above 7
                // and gets the broad band that finishes the rim.
                for (var y = -1f; y < TowerHeight; y += 1.1f)
                    SpiritShapes.AddRing(m.At(0, y, 0), TowerRadius, y > 7 ? 0.36f : 0.09f, 0.24f, 20);
                // Gives seven windows, from 27 to 351. They are 54 degrees apart, except for 36
                // between the last and the first.
                for (var yaw = 27; yaw < 360; yaw += 54)
                    SkyJunkPiece.AddMoonWindow(m.From(Maths.Polar(yaw + 180, TowerRadius, 5.05f), new Vector3(90, yaw + 180, 0)),
                        kit.Palette, 1.1f);
            });
        });
        // Raised by 0.01 and drawn in by 0.1, so that it neither shares a plane with the drum's
        // top nor sticks out over its edge.
        kit.Terrace(Tower + Vector3.UnitY * (TowerHeight + 0.01f), TowerRadius - 0.1f);
        kit.GreatHoop(new(0, TowerHeight + 5.6f, 41), radius: 6.5f);
        // Stands 1.5 in front of the drum: 35 - 7.15 - 1.5 = 26.35.
        kit.Lift(new(0, 0, 26.35f), TowerHeight, ahead: 6).Named("Lift");
    }

    /// <summary>Returns the cage's grille. Of the four hoops that circle its gong, two make the element that it takes.</summary>
    static SceneObject BuildCage(AreaBuilder area)
    {
        var kit = area.Kit;
        var cage = kit.Alcove(new(8.6f, -0.07f, 18.6f), yaw: 0, width: 2.8f, depth: 2.4f, height: 2);
        // Half the alcove's depth of 2.4 towards the player, which puts the grille in its opening.
        var grille = cage.Grille(Vector3.UnitZ * -1.2f, width: 2.6f);
        Kit.AddSolidBox(cage.Put("Roof", Vector3.UnitY * 2.1f, 0, o => kit.AddStaticMesh(o, m => Roofing.AddRoof(m, 3.8f, 3.4f))),
            default, new Vector3(3, 0.2f, 2.6f));
        area.Crate(new(8.6f, 0, 18.4f), size: 0.75f, mass: CrateMassKg).Named("CagedCrate");
        area.Marker("CageView", new(8.4f, 0, 12.4f));
        // On the tower, beside the lift.
        kit.SecretTarget(new(2.63f, 2.45f, 28.32f), id: 1, yaw: -18);
        area.Marker("SecretView", new(4.5f, 0, 8));

        kit.Isle(Carousel, width: 7.4f, depth: 7.4f);
        // The gong belongs to the area's kit and not to the wheel, so it stays still while the
        // hoops circle it.
        kit.Gong(Carousel, yaw: -90, SpiritType.Earth, kit.LanternLine(grille, Carousel + Vector3.UnitY * 2.7f, new(8.6f, 3.2f, 18.6f)))
            .WhenRefused(() => "VO_P0001_HintCarousel");
        var wheel = new Kit(kit.Put("Carousel", Carousel), kit.Palette);
        // 18 degrees per second make a full turn in 20 seconds. With four hoops a quarter turn
        // apart, a new one passes any given spot every 5 seconds, and one that makes Earth every
        // 10.
        wheel.Root.Add(new ConstantRotation { DegreesPerSecond = Vector3.UnitY * 18 });
        wheel.AddStaticMesh(wheel.Root, m => SpiritShapes.AddRing(m.Lacquer(kit.Palette.Accent), 2.6f, 0.16f, 0.7f));
        // Earth and Wind alternate around the wheel, so a shot through the wrong hoop is refused
        // by the gong and the player has to time the next one.
        SpiritType[] makes = [SpiritType.Earth, SpiritType.Wind, SpiritType.Earth, SpiritType.Wind];
        for (var i = 0; i < makes.Length; i++)
            wheel.ChangingHoop(Maths.Polar(i * 90, 2.6f, 1.7f), yaw: i * 90, SpiritType.Fire, makes[i], radius: 1);
        kit.Charger(new(-9.6f, -0.07f, 15.6f), SpiritType.Fire);
        area.Marker("CarouselView", new(-11, 0, 13));
        return grille;
    }

    /// <summary>Returns the crate behind the tower, which is in sight only from the needle.</summary>
    static SceneObject BuildNeedle(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.WarpStone(new(6.4f, 0, 5), to: Needle + new Vector3(-0.8f, 0, -0.6f), arrivalYaw: -20);
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), width: 6.5f, depth: 6.5f);
        kit.WarpStone(Needle + new Vector3(1.6f, 0, -1), to: new(5, 0, 7), arrivalYaw: -20).Named("StoneBack");
        kit.Isle(new(9.4f, 0.9f, 42), width: 5, depth: 5);
        kit.GreatHoop(new(9.2f, 2.6f, 43), radius: 2.2f);
        // The crate is returned so that Build can note its hiding place and tell later whether it
        // has been fetched.
        return area.Crate(new(9.4f, 1, 42), size: 0.75f, mass: CrateMassKg).Named("FarCrate");
    }
}
