namespace Content;

public static class BallPiece
{
    /// <summary>The facets of a low-poly sphere lie inside its collider, so it is drawn larger, or it would seem to hover.</summary>
    public const float DrawnSize = 1.035f;

    /// <summary>A ball that the magnet can carry. The mass is in kilograms.</summary>
    public static SceneObject Ball(this Kit kit, Vector3 at, float radius = 0.35f, float mass = 10) =>
        kit.Put("Ball", at + new Vector3(0, radius, 0), 0, o =>
        {
            o.Add(new SphereCollider { Radius = radius });
            kit.MakeGrabbable(o, mass, $"Ball {radius}", m =>
            {
                m.Lacquer(kit.Palette.Accent).Sphere(radius * DrawnSize, 12);
                m.Lacquer(Palette.Gold);
                foreach (var yaw in (ReadOnlySpan<int>)[0, 60, 120])
                    SpiritShapes.AddRing(m.At(0, 0, 0, new Vector3(90, yaw, 0)), radius * (DrawnSize + 0.01f), radius * 0.07f,
                        radius * 0.12f, 20);
            });
            // Angular drag stands in for rolling resistance.
            o.Get<Body>()!.AngularDrag = 2;
        });

    /// <summary>A ball for state machines to push around; it cannot be grabbed. The position is its centre.</summary>
    public static SceneObject RollingBall(this Kit kit, Vector3 at, float radius, float mass) => kit.Put("Ball", at, 0, o =>
    {
        o.Add(new Body { Mass = mass, MaxAngularVelocity = 60 });
        o.Add(new SphereCollider { Radius = radius });
        kit.AddDynamicMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.9f).Sphere(radius * DrawnSize, 12).Lacquer(Palette.Ink);
            SpiritShapes.AddRing(m, radius * (DrawnSize + 0.01f), radius * 0.2f, radius * 0.1f, 20);
        });
    });
}
