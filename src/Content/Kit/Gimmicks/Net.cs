/*
 * Builds a hoop of netting between two posts that catches a thrown rock and shoots it at a target.
 * The state machine waits in Slack for a rock within reach, holds it in Catch, pushes it off in
 * Return and goes back to Slack. Meanwhile a timeline scales the netting's depth along the Bulge
 * curve. Both follow HoldSeconds, so that the net snaps flat just as the rock leaves.
 */
using static Content.Kit;

namespace Content;

public static class NetPiece
{
    /// <summary>
    /// The hoop's lowest point is 2.3 - 1.9 = 0.4 m above the ground.
    /// </summary>
    const float Radius = 1.9f, CentreHeight = 2.3f;
    const float PostX = Radius + 0.25f, FootHeight = 0.6f;
    /// <summary>
    /// Bulge places keys around this time, between fixed ones at 0.5 and 2.7 s. To keep the keys in
    /// order it must stay between 0.6 and 2.62.
    /// </summary>
    const float HoldSeconds = 2.4f;
    const float ReturnImpulse = 1.4f * ThrownRockModel.ThrowImpulse;

    /// <summary>How far the netting bulges towards the front: slack, struck, drawn back, and ringing after the release.</summary>
    static readonly Curve Bulge = Curve.Through(
        (0, 0.15f), (0.15f, 1.3f), (0.5f, 0.9f), (HoldSeconds - 0.1f, 1.5f), (HoldSeconds + 0.08f, 0.02f), (2.7f, 0.4f), (3, 0.15f));

    /// <summary>
    /// A hoop of netting that catches a thrown rock and shoots it at <paramref name="returnsTo"/>. It shields whoever stands up to about
    /// 4 m from its front and looks in the direction of its yaw. Spirits and people pass through it.
    /// </summary>
    public static Trampoline Net(this Kit kit, Vector3 at, float yaw, Transform returnsTo) => kit.Put("Net", at, yaw, o =>
    {
        var centre = Vector3.UnitY * CentreHeight;
        // The feet are solid, while the hoop gets just a trigger box, which leaves the way through
        // it open.
        foreach (var side in Sides) AddSolidBox(o, new Vector3(side * PostX, FootHeight / 2, 0), new Vector3(0.4f, FootHeight, 0.4f));
        kit.AddStaticMesh(o, m =>
        {
            foreach (var side in Sides)
                m.Paper(kit.Palette.Stone * 0.9f).At(side * PostX, 0, 0).Prism(8, 0.32f, FootHeight, 0.05f, top: 0.75f);
        });
        var frame = o.Child("Frame");
        kit.AddSharedMesh(frame, "NetFrame", m => AddFrame(m, kit.Palette));
        var netting = frame.Child("Netting", n => n.Transform.LocalPosition = centre).Transform;
        kit.AddSharedMesh(netting.Object, "Netting", AddNetting);
        // The mesh is modelled with a full 1 m pocket, so without this call the net would hang too
        // deep until its first catch.
        Stretch(Bulge.At(0));

        var stretching = new Sequence("Net");
        // The clip lasts 3 s, so the netting still rings for 0.6 s after the rock has left.
        stretching.Track<CurveTrack>().At(0, Bulge.Length, new CurveClip(Bulge, Stretch));
        var trampoline = o.Add(new Trampoline
        {
            _HoldLocator = o.Child("Hold", h => h.Transform.LocalPosition = centre with { Z = -0.4f }).Transform,
            _ReflectTimeline = o.Child("Stretching").Add(new Director { Sequence = stretching }),
            _HoldRotateAcceleration = 500,
        });
        var reach = o.Child("Reach", r => r.Layer = Const.LayerBossGimmick);
        // The box covers the hoop's width, heights from 0 to 4.6 m and depths from -0.2 to 1.4 m.
        // Most of it lies on the side away from the pocket, so a rock from there is noticed before
        // it reaches the cords.
        AddTriggerBox(reach, new Vector3(0, CentreHeight, 0.6f), new Vector3(2 * Radius, 2 * CentreHeight, 1.6f));
        o.Add<StateMachine>(m => BuildGraph(m, trampoline, reach, returnsTo));

        // The lower limit keeps the netting from collapsing to no depth or turning inside out.
        void Stretch(float bulge) => netting.LocalScale = new Vector3(1, 1, MathF.Max(bulge, 0.02f));
    }).Get<Trampoline>()!;

    /// <summary>A round floor that shows where a net shields the player.</summary>
    public static void NetStand(this Kit kit, Vector3 at) => kit.Terrace(at + Vector3.UnitY * 0.045f, radius: 1.2f).Named("Stand");

    static void BuildGraph(StateMachine m, Trampoline trampoline, SceneObject reach, Transform returnsTo)
    {
        var o = trampoline.Object;
        // Slack stores the rock here, and Catch and Return read it, so it is set by the time they
        // run.
        var rock = m.Var<SceneObject?>("Rock");
        var impulse = m.Var<Vector3>("Impulse");
        m.State("Slack", new WaitForRock { Volume = reach, State = BossDragonRock.State.Thrown, Store = rock }).Then("Catch");
        m.State("Catch", new BossDragonCatchRock { TrampolineObject = o, RockObject = rock }, PlaySound(o, "SE_MAP_NET_CATCH"),
            new WaitTime { Seconds = HoldSeconds }).Then("Return");
        // The order matters: the direction is taken from where the rock is at release, and the
        // force then reads the impulse just computed. Normalizing makes the push equally strong at
        // any distance.
        m.State("Return", new BossDragonReflectRock { TrampolineObject = o }, PlaySound(o, "SE_MAP_NET_SHOOT"),
            new Call(() => impulse.Value = (returnsTo.Position - rock.Value!.Transform.Position).Normalized() * ReturnImpulse),
            new AdvancedAddForce { RigidbodyObject = rock, ForceVector = impulse }).Then("Slack");
    }

    static void AddFrame(MeshBuilder m, Palette palette)
    {
        SpiritShapes.AddRing(m.Lacquer(Palette.Red).At(0, CentreHeight, 0, FaceFront), Radius, 0.14f, 0.11f, 24);
        foreach (var side in Sides)
        {
            // The post ends at 0.2 + 2.3 = 2.5 m, just above the foot of its finial at 2.45 m, so
            // no gap shows.
            m.Lacquer(palette.Accent).At(side * PostX, 0.2f, 0).Prism(8, 0.12f, CentreHeight, top: 0.7f);
            m.Lacquer(Palette.Gold).At(side * PostX, CentreHeight + 0.15f, 0).Lathe(6, new(0.09f, 0), new(0.14f, 0.1f), new(0, 0.4f))
                .At(side * (Radius + 0.12f), CentreHeight, 0).Box(new Vector3(0.45f, 0.16f, 0.22f), 0.04f);
        }
    }

    /// <summary>A web of cords with a pocket 1 m deep, which the catch scales.</summary>
    static void AddNetting(MeshBuilder m)
    {
        const int Spokes = 12;
        const float CordRadius = 0.014f;
        float[] rings = [0.2f, 0.45f, 0.72f];
        m.Paper(Palette.PaleGold, glow: 0.3f);
        // The spokes run on to ring 1, where they meet the hoop. No cord is laid around that ring,
        // because the frame is already there.
        for (var i = 0; i < Spokes; i++) m.Tube([.. rings.Append(1).Select(ring => Knot(i, ring))], CordRadius, sides: 3);
        foreach (var ring in rings) m.Tube([.. Enumerable.Range(0, Spokes).Select(i => Knot(i, ring))], CordRadius, sides: 3, closed: true);

        // Depth follows a parabola: ring 0.2 lies 0.96 m deep, ring 0.72 about 0.48 m, and ring 1
        // is level with the hoop. The slack net shows 0.15 of that.
        static Vector3 Knot(int spoke, float ring) =>
            Maths.Euler(0, 0, spoke * 360f / Spokes).Rotate(new Vector3(0, ring * Radius, ring * ring - 1));
    }
}
