namespace Content;

/// <summary>Markers around the centre of the view that point towards off-screen attackers, and a golden one for the partner.</summary>
static class HintMarkers
{
    const int Count = 3;
    const float Distance = 1;

    /// <summary>Small enough for the lowest mark to stay above the texts at the lower edge.</summary>
    const float Radius = 0.36f;

    static readonly AnimatorController Controller = MakeController();

    public static EnemyPositionHintController Build(SceneObject o) => o.Add<EnemyPositionHintController>(c =>
    {
        for (var i = 0; i < Count; i++) c._Hints.Add(AddHint(o, Color.Hex("#FF5A36")));
    });

    public static PartnerMarker BuildForPartner(SceneObject o)
    {
        var hint = AddHint(o, Palette.Gold);
        hint._VisibleHorizAngle = 42;
        hint._TrackingTime = float.PositiveInfinity;
        return o.Add(new PartnerMarker { Hint = hint });
    }

    static EnemyPositionHint AddHint(SceneObject parent, Color color)
    {
        var hint = new EnemyPositionHint();
        parent.Child("Hint", o =>
        {
            o.Transform.LocalPosition = Vector3.UnitZ * Distance;
            var animator = hint._Animator = o.Add(new Animator { Controller = Controller });
            animator.Bone("Mark", at: Vector3.UnitY * Radius).Object.AddShadowlessMesh(
                BuildMark(color), new Material("Hint", Color.White) { Shader = "Unlit", TwoSided = true }, Pass.Menus);
            o.Add(hint);
        });
        return hint;
    }

    /// <summary>A bright arc with an outward spike and a dark outline.</summary>
    static Mesh BuildMark(Color color)
    {
        var builder = new MeshBuilder();
        Layer(0.013f, 0.058f, 12.6f, Color.Hex("#26242E"), 0.002f);
        Layer(0.006f, 0.046f, 12, color, 0);
        return builder.Build("Hint");

        void Layer(float thickness, float spike, float halfAngle, Color paint, float depth)
        {
            const int Steps = 12;
            builder.Paint(paint);
            for (var i = 0; i < Steps; i++)
            {
                float from = halfAngle * (2f * i / Steps - 1), to = halfAngle * (2f * (i + 1) / Steps - 1);
                builder.Face(At(from, thickness), At(to, thickness), At(to, -thickness), At(from, -thickness));
            }
            builder.Face(At(-2.2f, 0), At(0, spike), At(2.2f, 0));

            Vector3 At(float angle, float outwards)
            {
                var (sin, cos) = MathF.SinCos(angle * Maths.DegToRad);
                return new Vector3(sin * (Radius + outwards), cos * (Radius + outwards) - Radius, depth);
            }
        }
    }

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("Hint").Bools("Visible").Floats("MarkSize");
        var mark = controller.Layer("Mark");
        mark.State("Hidden", new AnimationClip(1, p => p.Scale("Mark", 0.001f)).Looping()).To("Shown").When("Visible").Over(0.12f);
        mark.State("Shown", new AnimationClip(0.8f, p => p.Scale("Mark", (0.6f + 0.5f * p["MarkSize"]) * (1 + 0.04f * p.Wave()))).Looping())
            .To("Hidden").Unless("Visible").Over(0.15f);
        return controller;
    }
}
