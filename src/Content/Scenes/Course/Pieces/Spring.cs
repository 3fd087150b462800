using static Content.Kit;

namespace Content;

static class SpringPiece
{
    /// <summary>A shallow, steaming pool with a trigger over it.</summary>
    public static SceneObject Spring(this Kit kit, Vector3 at, float radius = 0.9f) => kit.Put("Spring", at, 0, o =>
    {
        AddTriggerBox(o, new Vector3(0, 0.6f, 0), new Vector3(radius * 1.7f, 1.2f, radius * 1.7f));
        kit.AddStaticMesh(o, m => PondPiece.AddWater(m, kit.Palette, radius, 0.07f, Color.Hex("#8FE0C8")));
        o.Child("Steam", s => s.Add(new ParticleSystem
        {
            Materials = [Surfaces.Particles],
            Shape = EmitterShape.Ring,
            Extent = new Vector3(radius * 0.6f),
            Rate = 7,
            Capacity = 24,
            Life = new(1.4f, 2.2f),
            Speed = new(0, 0.1f),
            Size = new(0.03f, 0.07f),
            Force = Vector3.UnitY * 0.7f,
            ColorOverLife = Gradient.Between(Color.Hex("#C8FFE9"), Color.Hex("#C8FFE900")),
        }));
    });
}
