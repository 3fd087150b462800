namespace Content;

public static class WaterfallPiece
{
    static readonly Material Material = new("Waterfall", Color.White) { Shader = "Waterfall" };

    /// <summary>A sheet of water that leaps from the position towards the front and falls into the mist. It has no collider.</summary>
    public static void Waterfall(this Kit kit, Vector3 at, float yaw, float width) => kit.Put("Waterfall", at, yaw, o =>
    {
        var m = new MeshBuilder().Paint(Color.Lerp(kit.Palette.Glaze, Color.White, 0.45f));
        m.Loft([Section(2, 0), Section(-0.8f, 0), Section(-1.7f, -0.9f), Section(-2.4f, -4), Section(-3, -12), Section(-3.4f, -40)]);
        o.AddShadowlessMesh(m.Build("Waterfall"), Material);

        Vector3[] Section(float z, float y)
        {
            var x = width * (0.5f - y * 0.012f);
            return [new(x, y, z), new(x * 0.5f, y + 0.2f, z - 0.4f), new(-x * 0.5f, y + 0.2f, z - 0.4f), new(-x, y, z)];
        }
    });
}
