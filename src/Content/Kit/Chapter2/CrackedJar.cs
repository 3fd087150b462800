using static Content.Kit;

namespace Content;

/// <summary>Sends "STRUCK" when something fired from a launch pad flies into the trigger, and uses that object up.</summary>
sealed class LaunchTarget : Component
{
    const float MinSpeed = 10;

    public StateMachine Machine = null!;

    protected override void OnTriggerEnter(Collider other)
    {
        // A pad's load can't be grabbed until its flight ends, which tells it from one that is swung on the tether.
        if (other.Body?.Get<Grabbable>() is not { IsEnabled: false } load || load.Rigidbody.Velocity.Length() < MinSpeed) return;

        load.Object.SetActive(false);
        Machine.Send("STRUCK");
    }
}

public static class CrackedJarPiece
{
    /// <summary>A pale jar that a shot from a launch pad breaks, as does activating it. It then activates its targets.</summary>
    public static SceneObject CrackedJar(this Kit kit, Vector3 at, float height, params SceneObject[] opens) =>
        kit.Put("CrackedJar", at, 0, o =>
        {
            var radius = height * JarPiece.Belly;
            var whole = o.Child("Whole", w =>
            {
                w.Add(JarPiece.Hull(height));
                w.Add(new NavArea { Area = NavGeometry.Movable });
                w.Add(new NavObstacle { Radius = radius, Height = height });
                kit.AddDynamicMesh(w, m => AddCrackedJar(m, kit.Palette, height));
            });
            var sherds = o.Child("Sherds", s => kit.AddDynamicMesh(s, m => AddSherds(m, radius)));
            sherds.SetActive(false);
            var burst = ScrapEffects.AddBurst(o.Child("Burst", b => b.Transform.LocalPosition = Vector3.UnitY * height / 2), Palette.Paper,
                count: 80, speed: 8, size: 0.8f);
            burst.Shape = EmitterShape.Sphere;
            burst.Extent = new Vector3(radius);
            burst.Force = Physics.Gravity;

            o.Add<GimmickActivator>();
            var machine = o.Add<StateMachine>(m =>
            {
                m.State("Off").On("STRUCK", "Struck").On(Activate, "On");
                m.State("Struck", new Call(() => burst.Play()), PlaySound(o, "SE_MAP_JAR_BREAK")).Then("On");
                m.State("On", new ActivateObject { Object = whole, Active = false }, new ActivateObject { Object = sherds },
                    SendEventTo(Activate, opens));
            });
            whole.Child("Reach", r =>
            {
                AddTriggerBox(r, Vector3.UnitY * height / 2, new Vector3(2 * radius, height, 2 * radius + 1));
                r.Add(new LaunchTarget { Machine = machine });
            });
        });

    /// <summary>Light shines through the cracks.</summary>
    static void AddCrackedJar(MeshBuilder m, Palette palette, float height)
    {
        JarPiece.AddJar(m, palette with { Clay = Palette.Paper * 0.9f }, height, glaze: Palette.Red);
        Vector2[] outline = [new(0.31f, 0.14f), new(0.37f, 0.32f), new(0.39f, 0.48f), new(0.38f, 0.64f), new(0.31f, 0.79f)];
        m.Paper(palette.Light, glow: 1);
        for (var yaw = 10; yaw < 360; yaw += 45)
            m.Tube([.. outline.Select((p, i) =>
                Maths.Polar(yaw + i % 2 * m.RandomRange(6, 20), p.X, p.Y) * height)], 0.06f, 4);
    }

    static void AddSherds(MeshBuilder m, float radius)
    {
        for (var i = 0; i < 22; i++)
        {
            var at = Maths.Polar(i * 137.5f, radius * m.RandomRange(0.4f, 1.5f), 0.02f);
            m.Lacquer(i % 3 == 0 ? Palette.Red : Palette.Paper * 0.9f)
                .At(at, new Vector3(m.RandomRange(-14, 14), m.RandomRange(0, 360), 0))
                .Prism(3 + i % 2, m.RandomRange(0.2f, 0.45f), 0.06f);
        }
    }
}
