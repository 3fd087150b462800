using static Content.Masonry;

namespace Content;

public static class BoatPiece
{
    /// <summary>
    /// A punt with a hooped awning and a lantern at its bow. A stranded one lies on its side by <paramref name="roll"/> degrees.
    /// </summary>
    public static SceneObject Boat(this Kit kit, Vector3 at, float yaw, float roll = 0) => kit.Put("Boat", at, yaw, o =>
    {
        const float HalfLength = 3.2f, HalfBeam = 1;
        o.Add<NavArea>();
        Kit.AddSolidBox(o, new Vector3(0, 0.4f, 0), new Vector3(2 * HalfBeam, 0.8f, 1.7f * HalfLength));
        kit.AddStaticMesh(o, m =>
        {
            m.From(default, new Vector3(0, 0, roll)).Paper(Palette.Wood).Loft([.. Enumerable.Range(-4, 9).Select(i => Frame(i / 4f))]);
            foreach (var corner in (ReadOnlySpan<int>)[0, 1])
                m.Lacquer(kit.Palette.Glaze).Tube([.. Enumerable.Range(-4, 9).Select(i => Frame(i / 4f)[corner])], 0.09f, 4);
            AddArch(m.Paper(Palette.Paper * 0.8f), new(0, 0.7f, -0.4f), 0.85f, 1.1f, new(2.2f, 0.08f), stones: 7);
            foreach (var z in (ReadOnlySpan<float>)[-1.5f, -0.4f, 0.7f])
                AddArch(m.Lacquer(Palette.Red * 0.8f), new(0, 0.7f, z), 0.88f, 1.13f, new(0.14f, 0.12f), stones: 7);
            m.Paper(Palette.Ink).At(0, 0, 0).Tube([new(0, 0.9f, 2.6f), new(0, 2.4f, 2.9f), new(0, 2.5f, 3.4f)], 0.05f, 4);
            m.Paper(kit.Palette.Light, roll == 0 ? 0.8f : 0).At(0, 2.2f, 3.4f).Sphere(0.3f, 6);
        });

        // A cut through the hull, from the stern (-1) to the bow (1).
        static Vector3[] Frame(float t)
        {
            float x = HalfBeam * (1 - 0.85f * t * t), z = t * HalfLength, sheer = 0.7f + 0.55f * t * t, keel = 0.9f * t * t * t * t;
            return [new(-x, sheer, z), new(x, sheer, z), new(x * 0.6f, keel, z), new(-x * 0.6f, keel, z)];
        }
    });
}
