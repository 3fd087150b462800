using static Content.KilnShapes;
using static Engine.Maths;
using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>
/// Chimney: one heavy stone, three rings above it, and a stair that winds up the shaft. Alone, the player lifts the stone only as high
/// as their own feet. Positions are polar, around the shaft's axis, in all three areas.
/// </summary>
public static class Chapter6Map3
{
    const float WallDistance = 11.4f, WallHeight = 20, StoneSize = 1.5f;
    const float Inner = 6.6f, Outer = 11.7f, Walkway = 9.2f;
    const float FirstY = 2.4f, SecondY = 5, TopY = 7.6f, PerchY = 9.4f;
    const int FlueCourses = 8;

    static readonly Palette Sooty = Palette.LastHalls with
    {
        Stone = Color.Hex("#463A40"),
        Ground = Color.Hex("#64545A"),
        Glaze = Color.Hex("#5C302C"),
        Clay = Color.Hex("#74504A"),
        Style = new ChimneyStyle(),
        Weather = Palette.LastHalls.Weather with { SkyHorizon = Color.Hex("#A8604C"), Fog = Color.Hex("#A8604CC0") },
    };

    public static readonly MapRecipe Recipe = new("Ch6_Map3", Foot, Perch, Mouth)
    {
        SunYawDegrees = 150,
        SunElevationDegrees = 84,
        IsIndoors = true,
        Palette = _ => Sooty,
    };

    /// <summary>Introduction: from the floor the stone hardly moves; from the first landing it reaches the first ring.</summary>
    static void Foot(AreaBuilder area)
    {
        var shaft = area.Kit.Within("Shaft", new(0, 0, Walkway));
        BuildShaft(shaft);
        AddStone(shaft, "Damper", default);

        shaft.RingLedge(Inner, Outer, from: (215, 0), to: (260, FirstY));
        shaft.RingLedge(Inner, Outer, from: (260, FirstY), to: (340, FirstY));
        shaft.Seam(Polar(195, 2), Polar(213, 8.6f), width: 0.14f);
        shaft.Lantern(Polar(221, Inner - 0.3f), height: 2);
        var climb = shaft.Hint(default, size: new(24, 3, 24), "VO_P0001_HintStoneFeet", afterSeconds: 25,
            when: () => HeightIn(shaft) < FirstY / 2, about: "Damper");
        var door = BuildDoor(area, shaft, yaw: 296, FirstY);
        area.KeepSolved(AddRing(area, shaft, "FirstRing", feet: FirstY, door, climb, HintToLift(shaft, FirstY)));
        shaft.Put("FirstLanding", Polar(276, 7.8f, FirstY));
        shaft.AddLight(shaft.Put("StoneLight", new(0, 0, -2)), height: 2.4f, range: 10);
        shaft.Talk(Vector3.UnitY, size: new(24, 4, 24), "VO_P0001_Chimney", when: () => !climb.IsIn("Solved"), about: "Damper");
        EndAt(area, shaft, yaw: 308, FirstY);
    }

    /// <summary>Development: the second ring is too high for the stair, but a warp stone leads to a perch.</summary>
    static void Perch(AreaBuilder area)
    {
        var shaft = ShaftOf(area);
        shaft.RingLedge(Inner, Outer, from: (340, FirstY), to: (385, SecondY));
        shaft.RingLedge(Inner, Outer, from: (25, SecondY), to: (125, SecondY));
        shaft.Charger(Polar(330, 10.6f, FirstY), Wind, "WindCharger");
        shaft.Charger(Polar(337, 10.6f, FirstY), Fire, "FireCharger");
        var locks = shaft.Within("Gate", Polar(82, Walkway, SecondY), yaw: 172)
            .Locks(default, width: 1.6f, BuildDoor(area, shaft, 82, SecondY));
        // Along the wall, or they would see the player arrive across the shaft.
        Vector3 OnLedge(float yaw) => PoseIn(shaft, yaw, SecondY, distance: 10).Position;
        area.Fight(locks[0],
            new Foe(MobSpecies.Kite, Wind, OnLedge(65), Yaw: 270) { Patrol = [OnLedge(65), OnLedge(69)] },
            new Foe(MobSpecies.Kite, Fire, OnLedge(73), Yaw: 270),
            new Foe(MobSpecies.Kite, Wind, OnLedge(71), Yaw: 270));

        shaft.RingLedge(Inner + 0.8f, Outer, from: (290, PerchY), to: (320, PerchY));
        shaft.WarpStone(Polar(48, 10.4f, SecondY), to: Polar(302, 8.4f, PerchY), arrivalYaw: 122);
        AddWarpTrail(shaft, Polar(48, 10.4f, SecondY + 1.9f), Polar(302, 8.4f, PerchY + 0.3f));
        shaft.WarpStone(Polar(313, 10.2f, PerchY), to: Polar(40, 8.6f, SecondY), arrivalYaw: 130).Named("StoneBack");
        var hint = shaft.Hint(Polar(50, Walkway, SecondY), size: new(12, 3, 12), "VO_P0001_HintPerch", afterSeconds: 10,
            when: () => HeightIn(shaft) < PerchY - 1, about: "WarpStone");
        area.KeepSolved(AddRing(area, shaft, "SecondRing", feet: PerchY - 1.2f, locks[1], hint, HintToLift(shaft, PerchY)));
        area.KeepSolved(locks[0]);
        shaft.Put("SecondLanding", Polar(36, Walkway, SecondY), yaw: 126);

        // In the nook under the second stair, behind a pile of saggars.
        shaft.SaggarStack(Polar(3, 7.7f), count: 4);
        shaft.SecretTarget(Polar(354, 10.2f, 1.3f), id: 1, yaw: 264).Named("NookSecret");
        shaft.ShardTrail(Polar(22, 5.4f), Polar(17, 8.6f), Polar(4, 10));
        shaft.Put("NookSecretView", Polar(14, 10));
        EndAt(area, shaft, yaw: 94, SecondY);
    }

    /// <summary>Twist: the last ring hangs above every ledge, and only hand in hand does a stone rise that far.</summary>
    static void Mouth(AreaBuilder area)
    {
        var shaft = ShaftOf(area);
        shaft.RingLedge(Inner, Outer, from: (125, SecondY), to: (165, TopY));
        shaft.RingLedge(Inner, Outer, from: (165, TopY), to: (275, TopY));
        shaft.Put("TopLanding", Polar(168, Walkway, TopY));
        shaft.Put("TopEdge", Polar(186, 7.2f, TopY));
        var door = BuildDoor(area, shaft, yaw: 218, TopY);
        var seal = shaft.HandSeal(Polar(190, 9.4f, TopY), isNeeded: () => door.IsIn("Off"));
        // The first stone is hard to see from up here, so a spare one appears across the shaft. From the perch it would mislead.
        shaft.RingLedge(Inner + 1, Outer, from: (335, TopY), to: (355, TopY));
        var spare = AddStone(shaft, "SpareStone", Polar(345, 8.8f, TopY));
        shaft.Lantern(Polar(352, 10.6f, TopY), height: 2);
        var hint = shaft.Hint(Polar(190, Walkway, TopY), size: new(12, 3, 12), "VO_P0001_HintLastRing", afterSeconds: 12,
            when: () => !Player.Instance.IsHoldingHand() && !seal.IsIn("Laid"), about: "HandSeal");
        var handInHand = shaft.Hint(Polar(190, Walkway, TopY), size: new(12, 3, 12), "VO_P0001_HintSpareStone", afterSeconds: 8,
            when: () => Player.Instance.IsHoldingHand(), about: "SpareStone");
        AddRing(area, shaft, "LastRing", feet: PerchY + 2.4f, door, hint, handInHand, BuildBlaze(shaft));
        spare.SetActive(false);
        area.Area._StartEvent += () => PaperDissolve.Add(spare);

        shaft.Charger(Polar(116, 10.6f, SecondY), Earth, "EarthCharger");
        // Beside the door.
        shaft.SecretTarget(Polar(206, 11.1f, TopY + 1.5f), id: 2, yaw: 210).Named("DoorSecret");
        shaft.Put("DoorSecretView", Polar(203, 7.4f, TopY));
        shaft.Lantern(Polar(270, 10.6f, TopY), height: 2);
        var end = PoseIn(shaft, yaw: 260, TopY);
        area.EndAtGoal(end.Position, end.Rotation.Yaw());
    }

    static void BuildShaft(Kit shaft)
    {
        shaft.GlazeFloor(default, Outer + 0.3f);
        shaft.Rotunda(default, WallDistance, WallHeight, sides: 12);
        shaft.Put("Reverb", default).AddReverb(Const.SoundEnvironment.IndoorStrongReverb, 2 * WallDistance, 2 * WallDistance);
        shaft.WayIn(Polar(180, WallDistance));
        shaft.AddShell(Vector3.UnitY * WallHeight, yaw: 15, m =>
        {
            for (var i = 0; i < FlueCourses; i++)
            {
                Vector2 low = FlueCourse(i), high = FlueCourse(i + 1);
                AddRevolved(m.Paper(Color.Lerp(Brick * 0.8f, Flame, 0.12f * i), 0.15f + 0.1f * i),
                    [low, high, high + Vector2.One, low + Vector2.One], 12);
                SpiritShapes.AddRing(m.Lacquer(Palette.Ink).At(0, high.Y, 0), high.X, 0.4f, 0.5f, 12);
                m.At(0, 0, 0);
            }
        });
        foreach (var (yaw, y) in (ReadOnlySpan<(float, float)>)[(150, 0), (208, 0), (60, 0), (22, 0), (270, FirstY), (32, SecondY),
            (174, TopY)])
            shaft.Lantern(Polar(yaw, 10.8f, y), height: 2);
        foreach (var yaw in (ReadOnlySpan<float>)[90, 120]) shaft.WareShelf(Polar(yaw, 10.6f), width: 4.4f, tiers: 3, yaw);
    }

    /// <summary>The radius of the flue, and its height above the walls, where a course begins.</summary>
    static Vector2 FlueCourse(int i) => new(3 + 8.8f * MathF.Pow(1 - (float)i / FlueCourses, 2), 3 * i);

    /// <summary>A kit around the shaft's axis, for a later area.</summary>
    static Kit ShaftOf(AreaBuilder area)
    {
        var shaft = area.Kit.Within("Shaft", default);
        shaft.Root.Transform.Pose = area.Map.Transform.Find("Area1")!.Find("Shaft")!.Pose;
        // The whole half of the shaft ahead, at this storey's height, so that no warp jumps over it.
        area.SetEntry(new Vector3(Walkway, 2, Outer / 2), new Vector3(2 * Outer, 5, Outer));
        return shaft;
    }

    static SceneObject AddStone(Kit shaft, string name, Vector3 at) =>
        shaft.Block(at, StoneSize).Named(name).Add(new Respawner { AlwaysReturns = true }).Object;

    /// <summary>A hint for a player who stands at the right height for the next ring.</summary>
    static SceneObject HintToLift(Kit shaft, float y) =>
        shaft.Hint(Vector3.UnitY * y, size: new(24, 1, 24), "VO_P0001_HintLiftHere", afterSeconds: 25,
            when: () => HeightIn(shaft) > y - 0.5f, about: "Damper");

    /// <summary>How high the player's feet are above the floor of the shaft.</summary>
    static float HeightIn(Kit shaft) => shaft.Root.Transform.PointToLocal(Player.Instance.Transform.Position).Y;

    /// <summary>An arc of golden beads that shows where a warp stone leads.</summary>
    static void AddWarpTrail(Kit shaft, Vector3 from, Vector3 to) => shaft.AddDynamicMesh(shaft.Put("WarpTrail", default), m =>
    {
        const int Beads = 26;
        const float ArcMetres = 3;
        for (var i = 0; i <= Beads; i++)
        {
            var rate = (float)i / Beads;
            var at = Vector3.Lerp(from, to, rate) + Vector3.UnitY * (ArcMetres * 4 * rate * (1 - rate));
            m.Paper(Palette.PaleGold, 0.8f).At(at).Lathe(4, new(0, -0.14f), new(0.09f, 0), new(0, 0.14f));
        }
    }).CastsShadow = false;

    /// <summary>When activated, the chimney draws: a storm of sparks goes up through the rings.</summary>
    static SceneObject BuildBlaze(Kit shaft)
    {
        var blaze = shaft.Sparks(Vector3.UnitY * FirstY, EmitterShape.Ring, new Vector3(1.5f), rate: 130, size: 0.55f);
        blaze.Force = Vector3.UnitY * 20;
        blaze.Object.SetActive(false);
        shaft.AddLight(blaze.Object, height: TopY, range: 24);
        return shaft.Graph(m =>
        {
            m.State("Cold").On(Kit.Activate, "Lit");
            m.State("Lit", new ActivateObject { Object = blaze.Object }, new WaitTime { Seconds = 1.5f }).Then("Cheer");
            m.State("Cheer", new SayInBackground { TalkId = "VO_P0001_ChimneyLit", When = ScreenText.Always });
        });
    }

    /// <summary>A ring that a stone reaches when it is lifted as high as <paramref name="feet"/>.</summary>
    static SceneObject AddRing(AreaBuilder area, Kit shaft, string name, float feet, params SceneObject[] opens)
    {
        SceneObject[] stones = [.. area.Map.GetAll<Grabbable>().Select(stone => stone.Object)];
        return shaft.HoistRing(Vector3.UnitY * (feet + StoneSize - 0.2f), drop: 2 * WallHeight - feet, stones, opens).Named(name);
    }

    /// <summary>A door across the ledge.</summary>
    static SceneObject BuildDoor(AreaBuilder area, Kit shaft, float yaw, float y)
    {
        var gate = shaft.Within("Doorway", Polar(yaw, Walkway - 0.15f, y), yaw + 90);
        gate.FlankingWalls(default, from: 1.4f, to: 2.6f, height: 2.8f);
        return area.KeepOpen(gate.Door(default, width: 2.4f));
    }

    /// <summary>A spot on the walkway that faces up the stair, in the area's space.</summary>
    static Pose PoseIn(Kit shaft, float yaw, float y, float distance = Walkway)
    {
        var axis = shaft.Root.Transform.LocalPose;
        return new Pose(axis.Position + axis.Rotation.Rotate(Polar(yaw, distance, y)), axis.Rotation * Maths.Euler(0, yaw + 90, 0));
    }

    static void EndAt(AreaBuilder area, Kit shaft, float yaw, float y)
    {
        var end = PoseIn(shaft, yaw, y);
        area.EndAt(end.Position, end.Rotation.Yaw());
    }
}
