/*
 * Builds the cloud, its pole and a trigger box, then chains a "Rain" child that becomes the
 * result. The trigger therefore sits on the parent of the returned object, and the caller has to
 * switch the rain on.
 */
using static Content.Kit;

namespace Content;

static class CloudPiece
{
    /// <summary>A paper cloud on a pole, with a trigger on the ground below. Returns its child, the rain emitter, switched off.</summary>
    public static SceneObject Cloud(this Kit kit, Vector3 at, float height = 3.2f) => kit.Put("Cloud", at, 0, o =>
    {
        AddTriggerBox(o, new Vector3(0, 0.6f, 0), new Vector3(1.3f, 1, 1.3f));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.75f).At(0, 0, 1.3f).Prism(8, 0.24f, 0.14f, 0.03f)
                .Lacquer(kit.Palette.Accent).At(0, 0.1f, 1.3f).Prism(8, 0.07f, height);
            // At(0, 0, 0) returns to the root's origin, since the pole has left the builder at z
            // 1.3.
            m.At(0, 0, 0).Beam(new(0, height, 1.4f), new(0, height, -0.1f), new(0.1f, 0.1f), bevel: 0.02f);
            m.Paper(Color.Hex("#EEF3F6"));
            ReadOnlySpan<(float, float, float, float)> puffs =
            [
                (0, 0, 0, 0.5f), (0.5f, -0.08f, 0.1f, 0.36f), (-0.5f, -0.06f, -0.05f, 0.4f),
                (0.15f, 0.1f, -0.35f, 0.34f), (-0.2f, 0.05f, 0.38f, 0.36f),
            ];
            foreach (var (x, y, z, size) in puffs)
                m.At(x, height + y, z)
                    .Lathe(9, new(size * 0.6f, -size * 0.35f), new(size, -size * 0.2f),
                        new(size * 0.85f, size * 0.3f), new(size * 0.3f, size * 0.6f));
        });
    }).Child("Rain", r =>
    {
        r.SetActive(false);
        r.Transform.LocalPosition = new Vector3(0, height - 0.3f, 0);
        // The drops start without speed and fall by the force alone, about 2 m in 0.6 s and 3.1 m
        // in 0.75 s, so a much higher cloud needs a longer life. At most about 68 live at once (90
        // × 0.75), well within the capacity.
        r.Add(new ParticleSystem
        {
            Materials = [Surfaces.Particles],
            Shape = EmitterShape.Box,
            Extent = new Vector3(0.6f, 0.1f, 0.6f),
            Rate = 90,
            Capacity = 120,
            Life = new(0.6f, 0.75f),
            Speed = default,
            Size = new(0.025f, 0.05f),
            Force = new Vector3(0, -11, 0),
            Color = Color.Hex("#7FB7D8"),
        });
    });
}
