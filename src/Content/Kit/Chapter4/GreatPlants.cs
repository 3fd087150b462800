using static Content.Growth;

namespace Content;

/// <summary>Plants that stand over the player's head.</summary>
public static class GreatPlantPieces
{
    /// <summary>A leaf as large as a roof, on a stalk that leans in the direction of the yaw.</summary>
    public static SceneObject GreatLeaf(this Kit kit, Vector3 at, float height, float yaw) => kit.Put("GreatLeaf", at, yaw, o =>
    {
        o.Add(new CapsuleCollider { Radius = 0.25f, Height = 5, Center = new(0, 2, 0) });
        kit.AddStaticMesh(o, m =>
        {
            const int Veins = 11;
            var radius = height * 0.45f;
            var top = new Vector3(0, height, height * 0.35f);
            var green = FreshLeaf(kit.Palette);
            AddRoot(m.Paper(green * 0.8f), new(0, -0.3f, 0), new(0, height * 0.5f, -0.5f), new(0, height * 0.8f, 0), top,
                height * 0.03f, height * 0.014f);
            m.From(top, new Vector3(14, 0, 0));
            for (var i = 0; i < Veins; i++)
            {
                m.At(0, 0, 0, new Vector3(0, i * 360f / Veins, 0), radius)
                    .Paper(Color.Lerp(green, kit.Palette.Leaf, i % 2 * 0.15f + 0.2f), glow: 0.5f)
                    .Loft([Section(0.01f, 0, 0), Section(0.55f, 0.55f, 0.15f), Section(0.9f, 1, 0.08f)]);
                m.Paper(green * 1.15f, glow: 0.5f).Tube([default, new(0, 0.145f, 0.55f), new(0, 0.075f, 0.98f)], 0.014f, 3);
            }

            // One lobe of the leaf: its edges reach less far than its vein, which scallops the rim.
            static Vector3[] Section(float edge, float vein, float height) =>
            [
                Maths.Polar(-180f / Veins, edge, height - edge * 0.04f), new(0, height + 0.02f, vein),
                Maths.Polar(180f / Veins, edge, height - edge * 0.04f), new(0, height, vein),
            ];
        });
    });

    /// <summary>Roots that span the route, hung with creepers.</summary>
    public static void RootArch(this Kit kit, Vector3 at, float width, float height, float yaw = 0, Color? creepers = null) =>
        kit.Put("RootArch", at, yaw, o =>
        {
            var thickness = width * 0.04f;
            foreach (var side in Kit.Sides)
                o.Add(new CapsuleCollider { Radius = thickness * 1.2f, Height = 5, Center = new(side * width * 0.51f, 2, 0) });
            kit.AddStaticMesh(o, m =>
            {
                AddRootArch(m, kit.Palette, width, height, thickness);
                for (var x = -0.32f; x < 0.33f; x += 0.9f / width)
                {
                    var from = new Vector3(x * width, height * (0.99f - 1.3f * x * x), m.RandomRange(-0.2f, 0.2f));
                    AddCreeper(m, creepers ?? FreshLeaf(kit.Palette), from, length: height * m.RandomRange(0.15f, 0.36f));
                }
            });
        });

    /// <summary>A tree that rises out of the mist, as scenery. It casts no shadow.</summary>
    public static void ForestGiant(this Kit kit, Vector3 at, float height, bool isInBloom = false) =>
        kit.AddShell(at, 0, m => kit.Palette.Style.AddTree(m, isInBloom ? InBloom(kit.Palette) : kit.Palette, height));
}
