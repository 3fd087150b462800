namespace Content;

static class HazePiece
{
    /// <summary>A trigger zone filled with coloured flakes. <paramref name="drift"/> is their velocity in metres a second.</summary>
    public static SceneObject Haze(this Kit kit, string name, Vector3 at, Vector3 size, Color color, Vector3 drift)
    {
        var zone = kit.Zone(name, at, size);
        zone.Add(new ParticleSystem
        {
            Materials = [Surfaces.Particles],
            Shape = EmitterShape.Box,
            Extent = size / 2,
            Rate = 26,
            Capacity = 60,
            Life = new(1, 2),
            Speed = default,
            Size = new(0.03f, 0.07f),
            Spin = new(-200, 200),
            Force = drift * 2,
            Drag = 2,
            Stretch = drift.Length() * 0.008f,
            ColorOverLife = new Gradient((0, color.WithAlpha(0)), (0.3f, color), (0.7f, color), (1, color.WithAlpha(0))),
        });
        return zone;
    }
}
