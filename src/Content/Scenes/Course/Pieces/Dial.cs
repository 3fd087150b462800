using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

static class DialPiece
{
    /// <summary>Sets the hand to "Angle". "Turn" rotates the disc by a third, and "Rest" snaps it back to its rest pose.</summary>
    static readonly AnimatorController Controller = MakeController();

    extension(Kit)
    {
        /// <summary>The range of the hand's angle, in degrees, that the golden sector covers.</summary>
        public static (float From, float To) DialField => (150, 260);
    }

    /// <summary>
    /// A dial with a golden sector that spirits can hit. The animator's "Angle" sets the hand; its "Turn" rotates the inner disc by a
    /// third, which <see cref="ReflectChildrenRotationAndSetTrigger"/> makes permanent. The position is the dial's centre.
    /// </summary>
    public static SceneObject Dial(this Kit kit, Vector3 at, float radius = 1.1f)
    {
        var dial = kit.Put("Dial", at, 0, o =>
        {
            MakeSpiritTarget(o);
            AddSolidBox(o, Vector3.Zero, new Vector3(radius * 1.8f, radius * 1.8f, 0.2f));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.75f).At(0, -at.Y, 0).Prism(8, 0.4f, 0.2f, 0.04f)
                    .Lacquer(kit.Palette.Accent).At(0, 0.1f - at.Y, 0.1f).Prism(8, 0.12f, at.Y);
                m.Lacquer(Palette.Ink).At(0, 0, 0.08f, FaceFront).Prism(24, radius + 0.08f, 0.1f, 0.03f);
                AddFace(m, radius);
            });
        });
        var animator = dial.Add<Animator>();
        // The disc's animated rotation is accumulated on this parent.
        var plate = dial.Child("Plate", p => p.Transform.LocalPosition = new Vector3(0, 0, -0.06f));
        var disc = animator.Bone("Disc", parent: plate.Transform).Object;
        kit.AddSharedMesh(disc, $"Dial {radius}", m => AddDisc(m, kit.Palette, radius * 0.5f));
        kit.AddSharedMesh(animator.Bone("Hand", at: new Vector3(0, 0, -0.08f)).Object, $"DialHand {radius}", m =>
        {
            m.Lacquer(kit.Palette.Accent).At(0, radius * 0.42f, 0).Box(new Vector3(0.07f, radius * 0.95f, 0.03f), 0.01f);
            m.Lacquer(Palette.Gold).At(0, 0, 0.01f, FaceFront).Prism(8, 0.12f, 0.06f, 0.01f);
        });
        animator.Controller = Controller;
        var keepRotation = dial.Add(new AddChildRotationToParent
        {
            _Parent = plate.Transform,
            _Child = disc.Transform,
            _ParentAxis = AddChildRotationToParent.RotationAxis.Z,
            _Negate = true,
        });
        dial.Add(new ReflectChildrenRotationAndSetTrigger
        {
            _Animator = animator,
            _TriggerName = "Rest",
            _RotationReflectList = [keepRotation],
        });
        return dial;
    }

    /// <summary>The dial's face: twelve marks and the golden sector.</summary>
    static void AddFace(MeshBuilder m, float radius)
    {
        m.Paper(Palette.Paper).At(0, 0, 0, FaceFront).Prism(24, radius, 0.05f, 0.015f);
        m.Lacquer(Palette.Gold, 0.3f).At(0, 0, -0.055f);
        const int Segments = 8;
        for (var i = 0; i < Segments; i++) m.Face(Vector3.Zero, Rim(i), Rim(i + 1));
        m.Lacquer(Palette.Ink);
        for (var i = 0; i < 12; i++)
        {
            var position = Maths.Euler(0, 0, i * 30).Rotate(Vector3.UnitY * (radius * 0.88f));
            m.At(position.X, position.Y, -0.05f, FaceFront).Prism(6, i % 3 == 0 ? 0.06f : 0.03f, 0.02f);
        }

        Vector3 Rim(int segment) =>
            Maths.Euler(0, 0, -Maths.Lerp(Kit.DialField.From, Kit.DialField.To, (float)segment / Segments))
                .Rotate(Vector3.UnitY * (radius * 0.95f));
    }

    /// <summary>The inner disc with its three petals.</summary>
    static void AddDisc(MeshBuilder m, Palette palette, float radius)
    {
        m.Lacquer(Palette.Ink).At(0, 0, 0, FaceFront).Prism(18, radius, 0.04f, 0.01f).Lacquer(palette.Accent);
        for (var i = 0; i < 3; i++)
        {
            var position = Maths.Euler(0, 0, i * 120).Rotate(Vector3.UnitY * (radius * 0.56f));
            m.At(position.X, position.Y, -0.035f, FaceFront).Prism(10, radius * 0.34f, 0.03f, 0.01f);
        }
    }

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("Dial").Floats("Angle").Triggers("Turn", "Rest");
        controller.Layer("Hand").State("Hand", new AnimationClip(1, p => p.Rotate("Hand", 0, 0, -p["Angle"])).Looping());
        var disc = controller.Layer("Disc");
        disc.State("Still", new AnimationClip(1)).To("Turn").When("Turn").Over(0);
        disc.State("Turn", new AnimationClip(0.7f, p => p.Rotate("Disc", 0, 0, -120 * Maths.SmoothStep(p.Phase))))
            .To("Still").When("Rest").Over(0);
        return controller;
    }
}
