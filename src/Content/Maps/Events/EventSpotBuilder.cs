namespace Content;

/// <summary>Builds an event spot: a glowing ring with footprints, which starts a cutscene when the player walks or warps into it.</summary>
public static class EventSpotBuilder
{
    const float RadiusMetres = 0.7f;

    /// <summary>Reaches beyond the ring, whose rays pass out of a level view well before the player stands among them.</summary>
    const float TriggerRadiusMetres = 1;

    /// <summary>The blue of the player's tether: the partner's marks are gold.</summary>
    static readonly Color PlayerBlue = Color.Hex("#4FA8FF");

    static readonly AnimatorController RingController = BuildRingController();

    /// <summary>The cutscene's state machine must end with an <see cref="EventSpotEndEvent"/>.</summary>
    public static EventSpot Build(SceneObject o, Action<StateMachine, EventSpot> buildCutscene)
    {
        var spot = BuildWithoutRing(o, buildCutscene);
        spot._FreeMoveTrigger = o.Child("Trigger").Add(new CapsuleCollider
        {
            Radius = TriggerRadiusMetres,
            Height = 2,
            Center = Vector3.UnitY,
            IsTrigger = true,
        });
        spot._WarpMoveSnapArea = BuildSnapArea(o.Child("SnapArea"), spot);
        spot._PlayerStandEffect = BuildRing(o.Child("Ring"), spot);
        o.Add<StateMachine>(m =>
        {
            m.Title = "Start";
            m.State("Idle", new AdvancedTriggerEvent
            {
                ColliderOwnerObject = spot._FreeMoveTrigger!.Object,
                OnlyPlayer = true,
                SendEvent = "ENTER",
            }).On("ENTER", "Start");
            m.State("Start", new EventSpotStartEvent { EventSpot = spot }).Then("Done");
            m.State("Done");
        });
        return spot;
    }

    /// <summary>An invisible spot, for a cutscene that a state machine starts.</summary>
    public static EventSpot BuildWithoutRing(SceneObject o, Action<StateMachine, EventSpot> buildCutscene) =>
        o.Add<EventSpot>(spot => spot._EventFSM = o.Child("Scene").Add<StateMachine>(m => buildCutscene(m, spot)));

    /// <summary>A solid collider, because the warp arc passes through triggers. Nothing else collides with its layer.</summary>
    static EventSpotSnapArea BuildSnapArea(SceneObject o, EventSpot spot)
    {
        o.Layer = Const.LayerEventSpotSnap;
        o.Add(new CapsuleCollider { Radius = RadiusMetres, Height = 2, Center = Vector3.UnitY });
        return o.Add(new EventSpotSnapArea { _EventSpot = spot, _WarpSnapLocator = o.Transform });
    }

    static Animator BuildRing(SceneObject o, EventSpot spot) => o.Add<Animator>(a =>
    {
        var light = a.Bone("Light").Object;
        light.AddShadowlessMesh(RingShape().Build("Ring"), new Material("Ring", Color.White));
        var beacon = light.Child("Beacon");
        beacon.AddShadowlessMesh(BeaconShape().Build("Beacon"), new Material("Beacon", Color.White) { Shader = "Unlit" });
        beacon.Add(new Beacon(spot));
        a.Controller = RingController;
    });

    static MeshBuilder RingShape()
    {
        var mesh = new MeshBuilder().Paint(PlayerBlue, glow: 0.3f);
        for (var i = 0; i < 12; i++)
        {
            var rotation = new Vector3(0, i * 30, 0);
            mesh.At(Maths.Polar(i * 30, RadiusMetres, 0.02f), rotation).Box(new Vector3(0.26f, 0.03f, 0.05f), 0.01f);
            if (i % 3 == 0) mesh.At(Maths.Polar(i * 30, RadiusMetres * 1.14f, 0.02f), rotation).Cone(4, 0.06f, 0.22f);
        }
        foreach (var side in Kit.Sides) AddSole(mesh, new Vector3(side * 0.16f, 0.02f, 0), new Vector3(0, side * 8, 0));
        return mesh;
    }

    static void AddSole(MeshBuilder mesh, Vector3 at, Vector3 rotation) => mesh
        .At(at.X, at.Y, at.Z + 0.12f, rotation).Box(new Vector3(0.2f, 0.03f, 0.34f), 0.014f)
        .At(at.X * 0.85f, at.Y, at.Z - 0.19f, rotation).Box(new Vector3(0.16f, 0.03f, 0.16f), 0.014f);

    /// <summary>Thin rays of light on the ring and a diamond above it, which show the spot from afar.</summary>
    static MeshBuilder BeaconShape()
    {
        var mesh = new MeshBuilder().Paint(PlayerBlue);
        for (var i = 0; i < 6; i++)
        {
            mesh.At(Maths.Polar(i * 60, RadiusMetres)).Cone(4, 0.035f, i % 2 == 0 ? 1.3f : 0.9f);
        }
        return mesh.At(0, 2.3f, 0).Lathe(4, new(0, 0), new(0.2f, 0.36f), new(0, 0.56f));
    }

    static AnimatorController BuildRingController()
    {
        var hidden = new AnimationClip(1, p => p.Scale("Light", 0));
        var pulsing = new AnimationClip(1.5f, p => p.Scale("Light", 1 + 0.06f * p.Wave()));
        var controller = new AnimatorController("Ring").Floats("Alpha").Triggers("End");
        var layer = controller.Layer("Base Layer");
        layer.State("Blend Tree", new MotionBlend("Alpha", (0, hidden.Looping()), (1, pulsing.Looping())))
            .To("AlphaEnd").When("End").Over(0.05f);
        layer.State("AlphaEnd", new AnimationClip(0.3f, p => p.Scale("Light", 1 - p.Phase))).To("IdleAlphaEnd").Over(0);
        layer.State("IdleAlphaEnd", hidden);
        return controller;
    }

    /// <summary>Hides the rays during the scene, in which the player stands among them.</summary>
    sealed class Beacon(EventSpot spot) : Component
    {
        protected override void LateStep() => Get<MeshRenderer>()!.Enabled = !spot.IsRunning;
    }
}
