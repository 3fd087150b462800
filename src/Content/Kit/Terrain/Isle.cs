namespace Content;

public static class IslePiece
{
    /// <summary>A floating island. The position is its top surface, usually 0.08 m below the floors on it so that they stand out.</summary>
    public static SceneObject Isle(this Kit kit, Vector3 at, float width, float depth, float yaw = 0) => kit.PutGround("Isle", at, yaw, o =>
        kit.AddStaticMesh(o, m => o.Add(new HullCollider { Mesh = new IsleShape(m, kit.Palette, width, depth).Build() })));
}
