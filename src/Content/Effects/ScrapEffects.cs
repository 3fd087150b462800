namespace Content;

/// <summary>
/// Particle effects of inked scraps, large enough for an arena. All but streams are idle until played. Callers may adjust them.
/// </summary>
public static class ScrapEffects
{
    /// <summary>Inked scraps that fly apart once.</summary>
    public static ParticleSystem AddBurst(SceneObject o, Color color, int count, float speed, float size) => o.Add(new ParticleSystem
    {
        Materials = [Surfaces.InkedScraps],
        Color = color,
        PlaysOnEnable = false,
        Loops = false,
        Duration = 0.1f,
        Rate = 0,
        Burst = count,
        Capacity = 2 * count,
        Shape = EmitterShape.Sphere,
        Life = new(0.5f, 1),
        Speed = new(speed / 3, speed),
        Size = new(size / 2, size),
        Spin = new(-300, 300),
        Drag = 2.5f,
        SizeOverLife = Curve.Through((0, 1), (0.6f, 0.8f), (1, 0)),
    });

    /// <summary>Scraps that keep coming, <paramref name="rate"/> a second, for as long as the object is active.</summary>
    public static ParticleSystem AddStream(SceneObject o, Color color, float rate, int capacity, float speed, float size)
    {
        var stream = AddBurst(o, color, count: 0, speed, size);
        stream.PlaysOnEnable = stream.Loops = true;
        stream.Rate = rate;
        stream.Capacity = capacity;
        return stream;
    }

    /// <summary>Scraps that rush towards a muzzle for some seconds, as the warning of a shot.</summary>
    public static ParticleSystem AddCharge(SceneObject o, float radius, float seconds)
    {
        var charge = AddBurst(o, BulletModel.Hostile, count: 0, speed: 0, size: radius / 4);
        charge.WorldSpace = false;
        charge.Capacity = 40;
        charge.Rate = 36;
        charge.Duration = seconds;
        charge.Extent = new Vector3(radius);
        charge.Life = new(0.5f, 0.5f);
        charge.Speed = new(-1.6f * radius, -1.4f * radius);
        charge.Drag = 0;
        charge.SizeOverLife = Curve.Through((0, 0.2f), (0.5f, 1), (1, 0.4f));
        return charge;
    }

    /// <summary>Makes an effect object deactivate itself some seconds after each activation, which also runs the actions.</summary>
    public static SceneObject HideAfter(SceneObject o, float seconds, params FsmAction[] actions) => o.Add<StateMachine>(m =>
    {
        m.State("Show", [.. actions, new WaitTime { Seconds = seconds }]).Then("Hide");
        m.State("Hide", new ActivateObject { Active = false });
    }).Object;

    /// <summary>Dust that spreads over the ground in a ring.</summary>
    public static ParticleSystem AddDust(SceneObject o, Color color, float radius)
    {
        var dust = AddBurst(o, color, count: 30, speed: 3 * radius, size: 0.2f * radius);
        dust.Shape = EmitterShape.Ring;
        dust.Extent = new Vector3(radius / 3);
        dust.Force = Vector3.UnitY * 2;
        return dust;
    }
}
