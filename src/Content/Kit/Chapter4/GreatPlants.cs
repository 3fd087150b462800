using static Content.Growth;

namespace Content;

/// <summary>Plants that stand over the player's head.</summary>
public static class GreatPlantPieces
{
    /// <summary>A leaf as large as a roof, on a stalk that leans in the direction of the yaw.</summary>
    public static SceneObject GreatLeaf(this Kit kit, Vector3 at, float height, float yaw) => kit.Put("GreatLeaf", at, yaw, o =>
    {
        o.Add(new CapsuleCollider { Radius = 0.25f, Height = 2.4f, Center = Vector3.UnitY });
        kit.AddStaticMesh(o, m =>
        {
            const int Veins = 11;
            var radius = height * 0.45f;
            var top = new Vector3(0, height, height * 0.35f);
            AddRoot(m.Paper(FreshLeaf * 0.8f), new(0, -0.3f, 0), new(0, height * 0.5f, -0.5f), new(0, height * 0.8f, 0), top, 0.24f, 0.1f);
            m.From(top, new Vector3(14, 0, 0)).Paper(FreshLeaf, glow: 0.22f).At(0, 0, 0)
                .Lathe(Veins * 2, new(0.1f, 0), new(radius * 0.6f, radius * 0.14f), new(radius, radius * 0.08f), new(0, radius * 0.24f));
            m.Paper(kit.Palette.Leaf);
            for (var i = 0; i < Veins; i++)
                m.At(0, 0, 0, new Vector3(0, i * 360f / Veins, 0))
                    .Tube([default, new(0, radius * 0.13f, radius * 0.6f), new(0, radius * 0.08f, radius * 0.98f)], 0.05f, 4);
        });
    });

    /// <summary>Roots that span the route. They have no collider, so their feet belong beside it.</summary>
    public static void RootArch(this Kit kit, Vector3 at, float width, float height, float yaw = 0) =>
        kit.AddStaticMesh(kit.Put("RootArch", at, yaw), m => AddRootArch(m, kit.Palette, width, height, thickness: width * 0.045f));

    /// <summary>A tree that rises out of the mist, as scenery. It casts no shadow.</summary>
    public static void ForestGiant(this Kit kit, Vector3 at, float height) =>
        kit.AddShell(at, 0, m => kit.Palette.Style.AddTree(m, kit.Palette, height));
}
