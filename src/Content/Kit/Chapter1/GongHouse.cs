using static Content.Kit;

namespace Content;

public static class GongHousePiece
{
    /// <summary>Three walls and a roof around a gong, so that it can be seen and hit only from the front.</summary>
    public static void GongHouse(this Kit kit, SceneObject gong)
    {
        const float Width = 3.6f, Depth = 1.8f, Height = 3.1f;
        var house = kit.Alcove(gong.Transform.LocalPosition, gong.Transform.LocalEuler.Y, Width, Depth, Height);
        AddSolidBox(house.Root, Vector3.UnitY * Height, new Vector3(Width, 0.3f, Depth));
        house.AddStaticMesh(house.Root, m => Roofing.AddRoof(m.From(Vector3.UnitY * (Height + 0.25f)), Width + 1.6f, Depth + 1.6f));
    }
}
