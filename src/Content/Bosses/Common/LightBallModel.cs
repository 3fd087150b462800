namespace Content;

/// <summary>The golden light that a beaten boss leaves behind.</summary>
public static class LightBallModel
{
    static readonly Mesh Orb = MakeOrb();

    public static BossLightBall Build(SceneObject o)
    {
        var look = o.Child("Look");
        look.AddShadowlessMesh(Orb, SpiritElement.Shine);
        look.Add(new ConstantRotation { DegreesPerSecond = new Vector3(40, 110, 0) });
        look.Add(new PointLight { Color = Palette.PaleGold, Range = 6 });
        var trail = BossParticles.AddBurst(look.Child("Trail"), Palette.Gold, count: 0, speed: 0.8f, size: 0.14f);
        trail.PlaysOnEnable = trail.Loops = true;
        trail.Capacity = 40;
        trail.Rate = 30;
        var burst = BossParticles.AddBurst(o.Child("Burst"), Palette.PaleGold, count: 40, speed: 3, size: 0.1f);
        return o.Add(new BossLightBall { _DisappearParticles = [burst] });
    }

    /// <summary>A cut-scene clip in which the light sinks to a target in an arc, shrinking to the size of a hand.</summary>
    public static CurveClip FlyTo(this BossLightBall ball, Func<Vector3> target, float seconds)
    {
        Vector3? start = null;
        return new CurveClip(Curve.Ease(0, 0, seconds, 1), t =>
        {
            var from = start ??= ball.Transform.Position;
            ball.Transform.Position = CurveUtils.CubicBezierCurve(from, from + Vector3.UnitY, target() + 3 * Vector3.UnitY, target(), t);
            Look(ball).LocalScale = new Vector3(Maths.Lerp(1, 0.15f, t));
        });
    }

    public static void GoOut(this BossLightBall ball)
    {
        Look(ball).Object.SetActive(false);
        foreach (var particles in ball._DisappearParticles) particles.Play();
    }

    static Transform Look(BossLightBall ball) => ball.Transform.Children[0];

    static Mesh MakeOrb()
    {
        var m = new MeshBuilder().Paint(Color.Hex("#FFF6D8"), glow: 1).Sphere(0.6f, 10).Paint(Palette.Gold, glow: 0.6f);
        SpiritShapes.AddRing(m, 1, 0.1f, 0.05f, 24);
        return SpiritShapes.AddRing(m.At(0, 0, 0, new Vector3(70, 0, 30)), 0.82f, 0.1f, 0.05f, 24).Build("Orb");
    }
}
