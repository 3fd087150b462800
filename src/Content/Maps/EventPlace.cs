namespace Content;

/// <summary>Where an event waits for the player: a ring of light on the ground that he walks into or warps onto.</summary>
public static class EventPlace
{
    const float Radius = 0.7f;

    static readonly AnimatorController Ring = MakeRing();

    /// <summary>The graph of the scene itself ends with an <see cref="EventSpotEndEvent"/>.</summary>
    public static EventSpot Build(SceneObject o, Action<StateMachine, EventSpot> buildScene)
    {
        var spot = o.Add<EventSpot>(s =>
        {
            s._EventFSM = o.Child("Scene").Add<StateMachine>(m => buildScene(m, s));
            s._FreeMoveTrigger = o.Child("Trigger").Add(new CapsuleCollider
            {
                Radius = Radius,
                Height = 2,
                Center = Vector3.UnitY,
                IsTrigger = true,
            });
            s._WarpMoveSnapArea = BuildSnapArea(o.Child("SnapArea"), s);
            s._PlayerStandEffect = BuildRing(o.Child("Ring"));
        });
        o.Add<StateMachine>(m =>
        {
            m.Title = "Start";
            m.State("Idle", new AdvancedTriggerEvent { ColliderOwnerObject = spot._FreeMoveTrigger!.Object, OnlyPlayer = true, SendEvent = "ENTER" }).On("ENTER", "Start");
            m.State("Start", new EventSpotStartEvent { EventSpot = spot }).Then("Done");
            m.State("Done");
        });
        return spot;
    }

    /// <summary>Solid, since the curve of a warp passes through triggers, but nothing else meets its layer.</summary>
    static EventSpotSnapArea BuildSnapArea(SceneObject o, EventSpot spot)
    {
        o.Layer = Const.LayerEventSpotSnap;
        o.Add(new CapsuleCollider { Radius = Radius, Height = 2, Center = Vector3.UnitY });
        return o.Add(new EventSpotSnapArea { _EventSpot = spot, _WarpSnapLocator = o.Transform });
    }

    static Animator BuildRing(SceneObject o) => o.Add<Animator>(a =>
    {
        var light = a.Bone("Light").Object;
        light.Show(RingShape().Build("Ring"), new Material("Ring", Color.White));
        a.Controller = Ring;
    });

    static MeshBuilder RingShape()
    {
        var it = new MeshBuilder().Paint(Color.Hex("#F0C56A"), glow: 0.3f);
        for (var i = 0; i < 12; i++)
        {
            var turn = new Vector3(0, i * 30, 0);
            var place = Maths.Euler(turn).Forward() * Radius;
            it.At(place.X, 0.02f, place.Z, turn).Box(new Vector3(0.26f, 0.03f, 0.05f), 0.01f);
            if (i % 3 == 0) it.At(place.X * 1.14f, 0.02f, place.Z * 1.14f, turn).Cone(4, 0.06f, 0.22f);
        }
        return it;
    }

    static AnimatorController MakeRing()
    {
        AnimationClip gone = new(1, p => p.Grow("Light", 0)), there = new(6, p =>
        {
            p.Turn("Light", 0, 360 * p.Phase, 0);
            p.Grow("Light", 1 + 0.03f * MathF.Sin(p.Phase * 6 * MathF.Tau));
        });
        var it = new AnimatorController("Ring").Floats("Alpha").Triggers("End");
        var layer = it.Layer("Base Layer");
        layer.State("Blend Tree", new MotionBlend("Alpha", (0, gone.Looping()), (1, there.Looping()))).To("AlphaEnd").When("End").Over(0.05f);
        layer.State("AlphaEnd", new AnimationClip(0.3f, p => p.Grow("Light", 1 - p.Phase))).To("IdleAlphaEnd").Over(0);
        layer.State("IdleAlphaEnd", gone);
        return it;
    }
}
