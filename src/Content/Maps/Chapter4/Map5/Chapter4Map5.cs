/*
 * Sets up a boss arena on isles in a lake. LilyIsles builds the dragon's model first, since the
 * stage and the encounter both take it, then adds chargers, lanterns, the lake and two secrets. It
 * returns an encounter whose entrance and victory are functions, run later by whoever plays it.
 * Places on an isle go through At, which reads the isle's position from DragonStage, so they
 * follow when an isle moves.
 */
using static Content.SunkenLanePiece;
using static Game.PartnerModelBinding.RecoverParts;
using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>
/// The Dragon, at two lily isles in a lake. A net returns its rock; it then comes close, and a strong spirit breaks a core of its crown.
/// </summary>
public static class Chapter4Map5
{
    const float WaterHeight = -3.4f;

    static readonly (Vector3 At, float Size)[] Lotuses =
    [
        (new(-23, -2, 15), 5), (new(12, -3, 22), 3), (new(46, -2, 15), 5), (new(11, -2.6f, -16), 4), (new(42, -2, -12), 4),
        (new(-36, 2, 42), 11), (new(-6, -2, 62), 9), (new(54, 3, 46), 12),
    ];

    /// <summary>
    /// No height above sea is listed, because each leaf is rooted at WaterHeight; the lotuses above
    /// carry their own.
    /// </summary>
    static readonly (float X, float Z, float Height, float Yaw)[] Leaves =
        [(-27, 27, 21, 100), (-24, 2, 16, 70), (17, 52, 27, 200), (48, 29, 21, -100), (47, 0, 16, -70)];

    public static readonly MapRecipe Recipe = new("Ch4_Map5", arena: LilyIsles)
    {
        SunYawDegrees = 155,
        SunElevationDegrees = 42,
        Palette = palette => palette with { Ground = Color.Hex("#5F9458") },
        Weather = weather => weather.WithSky("#578C8C", "#F2E6C2") with { FogLength = 130, MistHeight = -8 },
    };

    static BossEncounter LilyIsles(AreaBuilder area)
    {
        var kit = area.Kit;
        var dragon = DragonModel.Build(kit);
        DragonStage.Build(area, dragon);

        // Each element has a pair, on the isle where it is needed.
        foreach (var (isle, yaw, element) in new[] { (0, 58, Fire), (1, -58, Earth), (0, -112, Wind) })
            foreach (var side in Kit.Sides) kit.Charger(At(isle, yaw + side * 11, PadRadius - 0.6f), element);
        // The loop covers whatever isles the stage lists, unlike the lake's middle, which is taken
        // from the first two.
        for (var isle = 0; isle < DragonStage.Isles.Length; isle++)
            foreach (var yaw in new[] { -130, -50, 50, 130, 180 }) kit.Lantern(At(isle, yaw, LaneRadius - 0.4f, -LaneDepth), yaw: yaw);
        AddLake(kit);

        // One stands on a lantern of the first isle's lane, and one hangs under a leaf over the second's.
        kit.StupaHill(new(-11, -1.1f, -11), radius: 3, tiers: 1);
        // Yaw and distance match the first isle's lantern at -50, and the height is 1.66 above
        // that lantern's foot. Move the lantern and this must follow.
        kit.SecretTarget(At(0, -50, LaneRadius - 0.4f, 1.66f - LaneDepth), id: 1, yaw: -40);
        area.Marker("SecretView1", At(0, -50, 3));
        // The leaf rises from -3.4 to about 11.6, which puts the target at 10.6 beneath it.
        kit.GreatLeaf(new(24, WaterHeight, -13), height: 15, yaw: 0);
        kit.ExtendArm(kit.SecretTarget(new(24, 10.6f, -6), id: 2, yaw: 180), to: new(24, 12.2f, -6.6f));
        area.Marker("SecretView2", At(1, -150, 3));

        return new BossEncounter(dragon,
            Entrance: s => DragonStage.WriteEntrance(s, dragon),
            Victory: s => s.ReturnLight(dragon, PartsKindFlag.Eye)
                .Say("VO_DRAGON_Eye_01", pose: "VoAction_Think", Mood.Curious, Mood.Surprised));
    }

    static void AddLake(Kit kit)
    {
        kit.BlackWater(Vector3.UnitY * WaterHeight, color: "#2C5F5C");
        var middle = (DragonStage.Isles[0] + DragonStage.Isles[1]) / 2;
        // Turning 137.5 degrees a step while moving out by 0.45 spreads the pads evenly, from 12
        // to about 79 from the middle. Seven heights 0.02 apart keep neighbours in the sequence
        // off the same plane, where they would flicker. Sizes cycle through five steps from 1.2 to
        // 3.4.
        for (var i = 0; i < 150; i++)
            kit.LilyPad(middle + Maths.Polar(i * 137.5f, 12 + i * 0.45f, WaterHeight + 0.05f + i % 7 * 0.02f),
                size: 1.2f + i * 7 % 5 * 0.55f);
        foreach (var (at, size) in Lotuses) kit.Lotus(at, size);
        foreach (var (x, z, height, yaw) in Leaves) kit.GreatLeaf(new(x, WaterHeight, z), height, yaw);
    }

    /// <summary>
    /// The height is added to the isle's own, so a lane's floor is -LaneDepth.
    /// </summary>
    static Vector3 At(int isle, float yaw, float distance, float height = 0) =>
        DragonStage.Isles[isle] + Maths.Polar(yaw, distance, height);
}
