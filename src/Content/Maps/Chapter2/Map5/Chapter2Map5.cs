using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

/// <summary>
/// The Giant, in the water before a quay. Its fist drops at the screen that shields the partner, and is fired back from a launch pad.
/// </summary>
public static class Chapter2Map5
{
    public static readonly MapRecipe Recipe = new("Ch2_Map5", arena: Quay)
    {
        SunYawDegrees = 160,
        SunElevationDegrees = 42,
        IsIndoors = true,
        Palette = palette => palette with { Stone = Color.Hex("#66807F"), Ground = Color.Hex("#2C4A4C") },
        Weather = weather => weather with
        {
            SkyTop = Color.Hex("#16303A"),
            SkyHorizon = Color.Hex("#3F7C80"),
            Fog = Color.Hex("#2F6068C0"),
            MistHeight = -40,
        },
    };

    const float WaterLevel = -1.2f, HalfWidth = 11, Front = 12, Back = -4;

    /// <summary>A screen falls with the fourth punch, and is missing for the next throw.</summary>
    const float ScreenStrength = 130, ScreenRebuildSeconds = 50;

    static readonly Vector3 GiantPosition = new(0, WaterLevel, 23);

    static BossEncounter Quay(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildQuay(kit);
        GiantCistern.Build(kit, new Vector3(0, WaterLevel, 13));
        area.EndAt(new(0, 0, Front));
        area.Bounds = new Bounds(new Vector3(-HalfWidth - 1, -1, Back - 1), new Vector3(HalfWidth + 1, 20, Front + 1));

        var giant = GiantModel.Build(kit, GiantPosition);
        var pad = kit.PunchLaunchPad(new(0, 0, 8.6f), giant.Punch, giant.Core.Transform);
        kit.Graph(m => GiantGraph.BuildPad(m, giant, pad));
        // Each screen faces the fist's line of flight.
        var right = AddScreen(area, giant, "Right", new(6.6f, 0, 6), yaw: -6);
        var left = AddScreen(area, giant, "Left", new(-6.2f, 0, 6), yaw: 38);
        KeepOneStanding(giant, right, left);
        KeepOneStanding(giant, left, right);
        foreach (var side in Kit.Sides) kit.Charger(new(side * 5.2f, 0, 11.2f), Spirit.SpiritType.Earth);

        // One on the railing beside a charger, one on the keystone of the gate.
        kit.SecretTarget(new(-3.4f, 1, Front - 0.22f), id: 1);
        area.Marker("SecretView1", new(-2, 0, 4));
        kit.SecretTarget(new(0, 5.1f, Back + 0.7f), id: 2, yaw: 180).Named("Secret2");
        area.Marker("SecretView2", new(-2, 0, 3));

        return new BossEncounter(giant,
            Entrance: s => GiantModel.WriteEntrance(s, giant),
            Victory: s => s.ReturnLight(giant, PartsKindFlag.Arm).Say("VO_GIANT_Arm_01", pose: "VoAction_Heart", Mood.Shy, Mood.Sad));
    }

    static void BuildQuay(Kit kit)
    {
        const float Middle = (Front + Back) / 2, Depth = Front - Back;
        kit.Floor(new(0, 0, Middle), 2 * HalfWidth, Depth);
        kit.Ledge(new(0, WaterLevel - 1, Middle), 2 * HalfWidth + 0.6f, Depth + 0.6f, height: 0.9f - WaterLevel);
        kit.Rosette(new(0, 0, 8.6f), radius: 2.8f);
        kit.Gate(new(0, 0, Back + 0.3f), width: 4, height: 4.2f);
        Vector3[] corners = [new(-HalfWidth, 0, Back), new(-HalfWidth, 0, Front), new(HalfWidth, 0, Front), new(HalfWidth, 0, Back)];
        for (var i = 0; i < corners.Length; i++) kit.Railing(corners[i], corners[(i + 1) % corners.Length], height: 0.7f);
        foreach (var side in Kit.Sides)
            foreach (var z in new[] { Back + 0.8f, Middle - 2, Front - 0.8f })
                kit.Lantern(new(side * (HalfWidth - 0.8f), 0, z), height: 2);
    }

    /// <summary>A shield wall, and a golden ring where the partner is safe behind it.</summary>
    static ShieldWall AddScreen(AreaBuilder area, BossGiant giant, string side, Vector3 at, float yaw)
    {
        var kit = area.Kit;
        var wall = kit.ShieldWall(at, ScreenStrength, yaw, width: 4.2f, height: 3, ScreenRebuildSeconds);
        wall.Object.Named($"{side}Screen");
        giant.Punch._StopColliders.Add(wall.Collider);
        var shelter = at - Maths.Polar(yaw, 1.9f);

        // The rings lie outside the first view, so a seam leads to each.
        var fork = new Vector3(0, 0, 4.6f);
        kit.Seam(fork, shelter + (fork - shelter).Normalized() * 0.9f);
        kit.Put($"{side}Shelter", shelter, 0, o =>
        {
            kit.AddStaticMesh(o, m => SpiritShapes.AddRing(m.Lacquer(Palette.Gold, glow: 0.5f), 0.9f, 0.1f, 0.02f, 24));
            kit.AddDropTarget(o, Vector3.UnitY * 0.05f, hover: 0.55f, ringRadius: 0.85f,
                held => held.Object.Layer == Const.LayerFetters && wall.IsStanding);
        });
        return wall;
    }

    /// <summary>When a screen falls, the partner always has the other one to go to: if that had fallen too, it rises.</summary>
    static void KeepOneStanding(BossGiant giant, ShieldWall screen, ShieldWall other) => screen.StandingChanged += isStanding =>
    {
        if (isStanding) return;
        if (!other.IsStanding) other.Rebuild();
        giant.FlavorListener!.SendEventToFSM(GiantHints.ScreenBrokenEventName);
    };
}
