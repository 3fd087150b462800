namespace Content;

static class FireflyPiece
{
    /// <summary>A glowing ball with a halo. The position is its centre.</summary>
    public static SceneObject Firefly(this Kit kit, Vector3 at) => kit.Put("Firefly", at, 0, o =>
    {
        kit.AddEmissiveMesh(o, "Firefly", m => m.Sphere(0.1f, 6));
        SpiritElement.Of(Spirit.SpiritType.Earth).AddHalo(o.Child("Halo"), 1);
    });
}
