using Game.Effect;

namespace Content;

/// <summary>
/// A misty pool that mirrors the sky, with a spirit circling above. Colours turn cold near it, and wading tints the view.
/// </summary>
static class PoolExhibit
{
    const float Radius = 2;

    static readonly Vector3 Centre = new(0, 0, 4.6f);

    public static void Build(Kit kit)
    {
        var dancer = AddDancer(kit);
        kit.Put("Pool", Centre, 0, o =>
        {
            kit.AddStaticMesh(o, m => SpiritShapes.AddRing(m.Paper(kit.Palette.Stone * 0.75f), Radius, 0.25f, 0.22f, 14));
            var water = o.AddShadowlessMesh(kit.SharedMesh("PoolWater", m => m.Paper(kit.Palette.Glaze * 0.6f).Prism(14, Radius, 0.04f)),
                new Material("Water", Color.White) { Shader = "SkyMirror" });
            o.Add(new SetSkyboxCubemap { _TargetMeshRenderer = water });
            o.Add(new SetPositionToShaderProperty
            {
                _ReferenceTransform = dancer,
                _TargetRenderer = water,
                _ShaderPropertyName = "RippleCenter"
            });
            o.Add(new SetGlobalColor { _Keyword = "RippleColor", _Color = Palette.Paper.WithAlpha(0.6f), _ClearColorOnDisable = true });
            o.Add(new SetGlobalShaderProperty { _PropertyName = "RippleStrength", _FloatProperty = 1 });
        });
        kit.GroundMist(Centre, width: 6, depth: 5);
        kit.ColorPool(Centre, radius: 6, ColorPoolPiece.Cold);
        AddTint(kit);
        AddEmblem(kit);
    }

    static Transform AddDancer(Kit kit)
    {
        var wind = SpiritElement.Of(Spirit.SpiritType.Wind);
        var orbit = kit.Put("Orbit", Centre + Vector3.UnitY * 1.3f, 0, o =>
        {
            o.Transform.LocalRotation = Maths.Euler(0, 0, 14);
            o.Add(new ObjectAutoRotator { _Speed = 140 });
        });
        return orbit.Child("Dancer", o =>
        {
            o.Transform.LocalPosition = Vector3.UnitX * 1.4f;
            o.Transform.LocalScale = new Vector3(0.25f);
            o.Add(new MeshGhosting
            {
                _Material = EffectMaterials.Ghost(wind.Color),
                _TargetMeshRenderers = [o.AddShadowlessMesh(wind.StrongForm, SpiritElement.Shine)],
                _EnableAutoGhosting = true,
                _AutoGhostingInterval = 0.25f,
            });
            o.Add(new Static2DTrail
            {
                _TrailMaterial = EffectMaterials.Ribbon,
                _TrailLife = 1.4f,
                _TrailWidth = Curve.Linear(0, 0.16f, 1, 0),
                _Color = new((0, wind.Color)),
                _ClearOnEnable = true,
            });
        }).Transform;
    }

    static void AddTint(Kit kit)
    {
        var water = kit.Zone("Water", Centre + Vector3.UnitY, new Vector3(Radius * 1.4f, 2, Radius * 1.4f));
        var tint = kit.Put("Tint", default, 0, o =>
        {
            o.SetActive(false);
            o.Add(new SetScreenColor { _ScreenColor = Palette.Jade.WithAlpha(0.2f) });
        });
        kit.Graph(m =>
        {
            m.State("Dry", new ActivateObject { Object = tint, Active = false }, Wading(ContactKind.Enter)).On("STEP", "Wet");
            m.State("Wet", new ActivateObject { Object = tint }, Wading(ContactKind.Exit)).On("STEP", "Dry");
        }, "Wading");

        AdvancedTriggerEvent Wading(ContactKind kind) =>
            new() { Trigger = kind, ColliderOwnerObject = water, OnlyPlayer = true, SendEvent = "STEP" };
    }

    /// <summary>An emblem above the pool that faces the player and grows as he approaches.</summary>
    static void AddEmblem(Kit kit) => kit.Put("Emblem", Centre + Vector3.UnitY * 3, 0, o =>
    {
        kit.AddSharedMesh(o, "PoolEmblem", m => Emblem.AddEmblem(m, default, 1));
        o.Add<Billboard>();
        o.Add(new DistanceScaler
        {
            _OriginType = ReferenceResolver.Type.Player,
            _ScaleCurve = Curve.Ease(3, 1.6f, 10, 0.5f),
            _ScaleTargetList = [o.Transform],
            _CheckInterval = 0.25f,
        });
    });
}
