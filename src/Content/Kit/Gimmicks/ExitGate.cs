using Game.Effect;
using static Content.Kit;

namespace Content;

public static class ExitGatePiece
{
    const int SkyResolution = 256;

    /// <summary>
    /// The exit of a map that continues in another: a gate with a veil of light, and a trigger that detects the player. Given the weather
    /// that awaits him, it shows that sky.
    /// </summary>
    public static SceneObject ExitGate(
        this Kit kit, Vector3 at, float yaw = 0, float width = 3, float height = 3.4f, Weather? beyond = null) =>
        kit.Put("ExitGate", at, yaw, o =>
        {
            // Deep enough that a warp cannot jump over it.
            AddTriggerBox(o, new Vector3(0, height / 2, 1.2f), new Vector3(width - 0.5f, height, 3.2f));
            foreach (var side in Sides)
                o.Child("Post", p => AddSolidBox(p, new Vector3(side * width / 2, height / 2, 0), new Vector3(0.4f, height, 0.4f)));
            kit.AddLight(o, height / 2, range: 9);
            if (beyond != null) AddSky(o, beyond, width, height * 0.8f);
            kit.AddStaticMesh(o, m =>
            {
                GatePiece.AddGate(m, kit.Palette, width, height);
                // Glowing streamers hang from the beam.
                const int Count = 11;
                for (var i = 0; i < Count; i++)
                {
                    var length = height * 0.74f * m.RandomRange(0.7f, 1);
                    m.Paper(Color.Lerp(kit.Palette.Accent, Palette.Gold, m.RandomRange(0.4f, 1)), 0.7f);
                    m.At(((i + 0.5f) / Count - 0.5f) * (width - 0.5f), height * 0.78f - length / 2, m.RandomRange(-0.05f, 0.05f))
                        .Box(new Vector3(0.05f, length, 0.02f));
                }
            });
        });

    /// <summary>Fills the gateway with the sky of another map, as seen by somebody who arrives there.</summary>
    static void AddSky(SceneObject gate, Weather weather, float width, float height) => gate.Child("Sky", o =>
    {
        o.Transform.LocalPosition = new Vector3(0, height / 2, 0.08f);
        o.Add(new SetWarpGateCubemap
        {
            _WarpGateMeshRenderer = o.AddShadowlessMesh(new MeshBuilder().Plate(width, height).Build("GateSky"),
                new Material("WarpGate", Color.White) { Shader = "WarpGate" }),
            _CubemapToSet = weather.PaintSky("SkyBeyond", SkyResolution),
            _XZAngle = o.Transform.Rotation.Yaw(),
        });
    });
}
