/*
 * Hangs a bell from a beam and rings it through a state machine that goes from Still to Wait to
 * Ring and back. The animator borrows the controller of GongPiece, so the bone "Disc" and the
 * trigger "Strike" must keep the names which that controller uses.
 */
using static Content.Kit;

namespace Content;

public static class BellPiece
{
    /// <summary>A bell that rings when activated. Set its state machine's variables "Delay" (seconds) and "Voice" (sound ID).</summary>
    public static SceneObject Bell(this Kit kit, Vector3 at, float size = 1) => kit.Put("Bell", at, 0, o =>
    {
        // The height grows more slowly than the bell: size 1 gives 1.8 and leaves the lip at 1.08,
        // size 2 gives 2.3 and leaves it at 0.86.
        var height = 1.3f + size * 0.5f;
        AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(0.5f * size, height, 0.3f));
        kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(kit.Palette.Accent);
            foreach (var side in Sides) m.At(side * 0.42f * size, 0, 0).Prism(6, 0.05f, height);
            m.Lacquer(Palette.Ink)
                .At(0, 0, 0).Beam(new(-0.55f * size, height, 0), new(0.55f * size, height, 0), new(0.12f, 0.1f), 0.06f, 1.3f, 0.02f);
        });
        var animator = o.Add<Animator>();
        var disc = animator.Bone("Disc", at: new Vector3(0, height, 0)).Object;
        disc.Transform.LocalScale = new Vector3(size);
        kit.AddSharedMesh(disc, "Bell", m => m.Lacquer(Color.Hex("#B98A3A"))
            .Lathe(12, new(0.3f, -0.72f), new(0.31f, -0.66f), new(0.22f, -0.5f), new(0.2f, -0.24f), new(0.1f, -0.12f), new(0.03f, 0)));
        animator.Controller = GongPiece.Controller;
        o.Add<GimmickActivator>();
        o.Add<StateMachine>(m =>
        {
            var delay = m.Var<float>("Delay", exposed: true);
            var voice = m.Var("Voice", "", exposed: true);
            // Only Still reacts to Activate, so activating the bell again during the delay neither
            // restarts it nor queues a second ring.
            m.State("Still").On(Activate, "Wait");
            m.State("Wait", new WaitTime { Seconds = delay }).Then("Ring");
            m.State("Ring", new SetAnimatorTrigger { Parameter = "Strike" },
                new Call(() => SoundManager.Instance.Play3D(voice.Value, o.Transform.Pose))).Then("Still");
        });
    });
}
