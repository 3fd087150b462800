using Game.Effect;
using static Content.EffectsGarden;

namespace Content;

/// <summary>
/// A gate into a night sky, behind a barrier. The button lifts the barrier, and a ring of crystals turns through the gate.
/// </summary>
static class PortalExhibit
{
    static readonly Vector3 Centre = new(0, 1.4f, 5);
    static readonly Mesh Pane = new MeshBuilder().Plate(2.7f, 2.7f).Build("Pane");

    static readonly Texture NightSky = Texture.Cube("Night", 128, direction =>
    {
        var weather = Palette.LastHalls.Weather;
        var moon = Vector3.Distance(direction, Vector3.Normalize(new Vector3(0.1f, 0.14f, 1)));
        var hills = 0.03f * MathF.Sin(MathF.Atan2(direction.X, direction.Z) * 14) - 0.05f;
        var sky = Color.Lerp(Palette.PaleGold, Color.Lerp(weather.SkyHorizon, weather.SkyTop, direction.Y * 3), (moon - 0.05f) * 40);
        return Color.Lerp(Palette.Ink, sky, (direction.Y - hills) * 40);
    });

    public static void Build(Kit kit)
    {
        kit.Gate(Centre with { Y = 0 }, width: 2.9f, height: 3.5f);
        var plane = kit.Put("ClippingPlane", Centre, yaw: 180);
        kit.Put("View", Centre, 0, o => o.Add(new SetWarpGateCubemap
        {
            _WarpGateMeshRenderer = o.AddShadowlessMesh(Pane, new Material("WarpGate", Color.White) { Shader = "WarpGate" }),
            _CubemapToSet = NightSky,
            _XZAngle = o.Transform.Rotation.Yaw(),
        }));
        var barrier = kit.Put("Barrier", Centre - Vector3.UnitZ * 0.15f).AddShadowlessMesh(Pane, EffectMaterials.Barrier(Palette.Jade));
        var fade = kit.Put("Fade", default, 0, o =>
        {
            o.SetActive(false);
            o.Add(new GoalGateBarrierManager { _GoalGateBarrierRendererList = [barrier] });
        });
        var ring = AddRing(kit);

        AddControl(kit, m =>
        {
            m.State("Shut", new ActivateObject { Object = barrier.Object }, new Call(() => barrier.Values.Set("_Fade", 1)),
                new SetObjectRingItemClippingEnable { TargetObject = ring, Enable = false },
                new ActivateObject { Object = ring, Active = false }).On(Press, "Fade");
            m.State("Fade", new ActivateObject { Object = fade }, new WaitTime { Seconds = 3.1f }).Then("Open");
            m.State("Open", new ActivateObject { Object = ring },
                new SetupObjectRingItemClippingData { TargetObject = ring, ClippingSrcObject = plane }).On(Press, "Shut");
        });
    }

    static SceneObject AddRing(Kit kit) => kit.Put("Ring", Centre, 0, o =>
    {
        var material = new Material("Crystal", Color.White) { Shader = "RingItem", TwoSided = true };
        var mesh = kit.SharedMesh("RingCrystal", m => m.Paper(Palette.Gold, 0.2f).Lathe(5, new(0, -0.35f), new(0.2f, 0), new(0, 0.35f)));
        var controller = o.Add<ObjectRingController>();
        o.Add(new ObjectAutoRotator { _Speed = 40 });
        for (var yaw = 0; yaw < 360; yaw += 90)
            o.Child("Crystal", crystal =>
            {
                crystal.Transform.LocalPosition = Maths.Euler(0, yaw, 0).Forward();
                crystal.Add<SetIdentityWorldSpaceRotation>();
                controller._RendererList.Add(crystal.AddShadowlessMesh(mesh, material));
            });
    });
}
