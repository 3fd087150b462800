namespace Content;

/// <summary>Makes a rigid body react to spirits. Level 2 Wind lifts it inside spinning rings.</summary>
public static class SpiritTarget
{
    /// <summary>Above the origin of the object's area. Stays below the magnet's ceiling, which would end the lift.</summary>
    const float LiftHeightMetres = 5;

    static readonly Mesh Rings = MakeRings();
    static readonly AnimatorController Rising = MakeWhirl("Rising", 900), Floating = MakeWhirl("Floating", 140);

    /// <summary>The radius is that of the lift effect's rings.</summary>
    public static SpiritCollisionController Build(SceneObject o, float radius = 0.9f) => o.Add<SpiritCollisionController>(c =>
    {
        c._Rigidbody = o.Get<Body>()!;
        c._EnableWindLv2Settings = true;
        c._WindLv2Settings.MaxHeight = (o.Transform.Parent?.Position.Y ?? 0) + LiftHeightMetres;
        c._WindLv2Settings.RisingStartEffect = o.Child("LiftStart", BuildStart);
        c._WindLv2Settings.RisingEffect = BuildWhirl(o.Child("LiftRising"), Rising, radius * 0.75f);
        c._WindLv2Settings.FloatingEffect = BuildWhirl(o.Child("LiftFloating"), Floating, radius);
    });

    static Animator BuildWhirl(SceneObject o, AnimatorController whirl, float radius)
    {
        o.SetActive(false);
        o.Transform.LocalScale = new Vector3(radius);
        return o.Add<Animator>(a =>
        {
            a.Bone("Rings").Object.AddShadowlessMesh(Rings, SpiritElement.Shine);
            a.Controller = whirl;
        });
    }

    /// <summary>The burst of rings that spreads over the ground at lift-off.</summary>
    static void BuildStart(SceneObject o)
    {
        o.SetActive(false);
        var rings = SpiritElement.Of(Spirit.SpiritType.Wind).AddSparks(o);
        rings.Shape = EmitterShape.Ring;
        rings.Extent = new Vector3(0.3f);
        rings.Rate = 0;
        rings.Burst = 24;
        rings.Loops = false;
        rings.Life = new(0.4f, 1);
        rings.Speed = new(2, 5);
        rings.Size = new(0.15f, 0.4f);
        rings.Drag = 3;
    }

    static AnimatorController MakeWhirl(string name, float degreesPerSecond)
    {
        var controller = new AnimatorController(name).Floats("EffectAlpha");
        controller.Layer("Whirl").State("Whirl", new AnimationClip(360 / degreesPerSecond, p =>
        {
            p.Rotate("Rings", 0, 360 * p.Phase, 0);
            p.Scale("Rings", p["EffectAlpha"]);
        }).Looping());
        return controller;
    }

    static Mesh MakeRings()
    {
        var builder = new MeshBuilder().Paint(SpiritElement.Of(Spirit.SpiritType.Wind).Color, glow: 0.5f);
        SpiritShapes.AddRing(builder.At(0, 0.25f, 0, new Vector3(12, 0, 0)), 1, 0.07f, 0.02f, 28);
        return SpiritShapes.AddRing(builder.At(0, -0.3f, 0, new Vector3(-10, 0, 8)), 0.85f, 0.05f, 0.02f, 28).Build("Whirl");
    }
}
