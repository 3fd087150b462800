namespace Content;

static class PebblePiece
{
    /// <summary>A round stone used as a counter. It is not batched, so it can be switched off.</summary>
    public static SceneObject Pebble(this Kit kit, Vector3 at) =>
        kit.Put("Pebble", at, 0, o => kit.AddSharedMesh(o, "Pebble", m => m.Paper(Color.Lerp(kit.Palette.Stone, Color.White, 0.4f))
            .Lathe(9, new(0.1f, 0), new(0.17f, 0.06f), new(0.12f, 0.14f), new(0, 0.16f))));
}
