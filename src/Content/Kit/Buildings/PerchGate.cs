namespace Content;

public static class PerchGatePiece
{
    /// <summary>A gate large enough for a boss to stand on. The height is that of its top beam's middle.</summary>
    public static SceneObject PerchGate(this Kit kit, Vector3 at, float height, float yaw = 0)
    {
        // The ordinary gate, whose top lies a little above its nominal height, scaled up.
        const float Width = 2.9f, Height = 3.4f, Top = 3.66f;
        return kit.Put("PerchGate", at, yaw, o =>
        {
            o.Transform.LocalScale = new Vector3(height / Top);
            kit.AddStaticMesh(o, m => GatePiece.AddGate(m, kit.Palette, Width, Height));
        });
    }
}
