using static Content.BirdStage;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The enhanced Bird, on the ruined wheel. It takes only strong Fire, and there is only Wind: from a mark on the floor, a hoop lines up
/// with each perch. For its last hit point, a shutter rises behind the 12 o'clock hoop, and stays up unless a plate is weighed down.
/// </summary>
public static class Chapter6Map4
{
    const float MarkDistance = 2.6f, HoopDistance = 6.6f, HoopRadius = 1.4f, EyeHeight = 1.45f;

    public static readonly MapRecipe Recipe = new("Ch6_Map4", arena: BlackWheel)
    {
        SunYawDegrees = 165,
        SunElevationDegrees = 42,
        Palette = palette => palette with
        {
            Stone = Color.Hex("#38343F"),
            Clay = KilnShapes.Coal * 1.2f,
            Accent = KilnShapes.Porcelain * 0.7f,
        },
        // The kiln's glow on the horizon shows the black Bird in silhouette.
        Weather = weather => weather.WithSky("#1F1760", "#F4784E") with { Fog = Color.Hex("#8A4260C0") },
    };

    static BossEncounter BlackWheel(AreaBuilder area)
    {
        var kit = area.Kit;
        var plate = kit.Plate(At(42, 6.5f), mass: 0).Get<StateMachine>()!;
        bool IsShielded(BossBird bird) => bird.HitPoint == 1 && plate.ActiveState == "Up";
        var bird = BirdModel.Build(kit, BirdStage.Build(area), isEnhanced: true, IsShielded);
        kit.Charger(At(-38, 8.5f), SpiritType.Wind);
        kit.Charger(At(-52, 8.5f), SpiritType.Wind);
        foreach (var yaw in GateYaws) BuildHoop(kit, yaw);
        BuildShutter(kit, () => IsShielded(bird));
        BuildRuins(kit);
        return new BossEncounter(bird,
            Entrance: s => WriteEntrance(s, area, bird),
            Victory: s => s.ReturnLight(bird).Say("VO_BIRD_Again_01", pose: "VoAction_Think", Mood.Curious, Mood.Sad));
    }

    static void BuildHoop(Kit kit, float yaw)
    {
        var core = new Vector2(GateDistance - BirdModel.PerchedCore.Z, PerchHeight + BirdModel.PerchedCore.Y);
        var height = float.Lerp(EyeHeight, core.Y, (HoopDistance - MarkDistance) / (core.X - MarkDistance));
        var hoop = kit.ChangingHoop(At(yaw, HoopDistance, height), yaw, from: SpiritType.Wind, to: SpiritType.Fire, HoopRadius);
        // A jade rim, since the hoop's fiery lining is lost against this sky.
        kit.AddStaticMesh(hoop, m => SpiritShapes.AddRing(
            m.Paper(SpiritElement.Of(SpiritType.Wind).Color, glow: 0.5f).At(0, 0, 0, Kit.FaceFront), HoopRadius + 0.11f, 0.14f, 0.08f, 24));
        kit.AddStaticMesh(kit.Put($"Mark{yaw}", At(yaw, MarkDistance, 0.02f), yaw), m =>
        {
            SpiritShapes.AddRing(m.Paper(SpiritElement.Of(SpiritType.Fire).Color, glow: 0.7f), 0.6f, 0.02f, 0.1f);
            m.Face(new(-0.3f, 0, 0.8f), new(0, 0, 1.4f), new(0.3f, 0, 0.8f));
        });
    }

    static void BuildShutter(Kit kit, Func<bool> isShut)
    {
        var shutter = kit.Shutter(At(0, HoopDistance + 0.8f), width: 3.6f, height: 5.4f);
        var line = kit.GlowLine(shutter, At(37, 6.7f), At(26, 7.4f), At(15, 7.7f));
        kit.Graph(m =>
        {
            // The line and the shutter take no event before their own state machines have started.
            m.State("Begin", new WaitTime { Seconds = 0.1f }).Then("Open");
            m.State("Open", Kit.SendEventTo(Kit.Activate, line), new Check(isShut) { YesEvent = "SHUT", EveryFrame = true })
                .On("SHUT", "Shut");
            m.State("Shut", Kit.PlaySound(shutter, "SE_MAP_DOOR"), Kit.SendEventTo(Kit.Deactivate, line),
                new Check(isShut) { NoEvent = "OPEN", EveryFrame = true }).On("OPEN", "Open");
        });
    }

    /// <summary>A ring of huge arches, half of them fallen. One frames each perch.</summary>
    static void AddCloister(MeshBuilder m, Palette palette)
    {
        const float Distance = 46, PierHeight = 34, Thickness = 1.9f;
        var span = 2 * Distance * MathF.Tan(MathF.PI / 12);
        for (var yaw = 0; yaw < 360; yaw += 30)
        {
            m.From(Maths.Polar(yaw, Distance, 8 - PierHeight), new Vector3(0, yaw, 0));
            if (yaw % 90 == 0 || yaw is 30 or 240 or 300) KilnArchPiece.AddKilnArch(m, palette, span, PierHeight, Thickness);
            else
                // What is left of the arch hangs in the air.
                for (var i = 1; i <= 5; i++)
                {
                    var at = KilnShapes.ArchPoint(span / 2, span * KilnShapes.ArchRise, i / 6f);
                    m.Lacquer(KilnShapes.Porcelain * 0.85f)
                        .At(at.X - i * 0.3f, PierHeight + at.Y, 0, new Vector3(i * 9, 0, i * m.RandomRange(8, 22)))
                        .Box(new Vector3(Thickness * 0.8f, 3.2f - 0.4f * i, Thickness), 0.2f);
                }
        }
    }

    static void BuildRuins(Kit kit)
    {
        kit.AddShell(Center, yaw: 0, m => AddCloister(m, kit.Palette));
        kit.Sparks(Center - Vector3.UnitY, EmitterShape.Ring, new Vector3(WheelRadius + 3), rate: 30, size: 0.3f);
        foreach (var side in Kit.Sides)
        {
            kit.ShardWall(At(side * 44, 12.6f), width: 3.4f, height: 2.4f - side * 0.6f, yaw: side * 50);
            kit.Column(At(side * 125, 12.6f), height: 3 + side, radius: 0.5f, isBroken: true);
            kit.ShardWall(At(side * 156, 13), width: 2.4f, height: 1.7f, yaw: side * 146);
            foreach (var yaw in new[] { 16, 74, 106, 168 }) kit.Lantern(At(side * yaw, 13.2f), yaw: side * yaw);
        }
        foreach (var yaw in new[] { 115, 160, 215, 300 }) kit.Seam(At(yaw + 20, 2.2f), At(yaw, WheelRadius), width: 0.12f);

        // One on the front of a shard, one behind another.
        kit.SecretTarget(At(-44, 11.9f, 2), id: 1, yaw: -50).Named("Secret1");
        kit.Put("SecretView1", At(-75, 9));
        kit.ShardWall(At(-140, 10.2f), width: 3.4f, height: 2.6f, yaw: -140);
        kit.SecretTarget(At(-140, 10.9f, 1), id: 2, yaw: 40).Named("Secret2");
        kit.ShardTrail(At(-122, 8.8f), At(-124, 11.2f), At(-137, 11.8f));
        kit.Put("SecretView2", At(-140, 13.2f));
    }
}
