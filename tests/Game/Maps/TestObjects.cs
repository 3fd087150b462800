namespace Tests;

static class TestObjects
{
    /// <summary>Creates an empty object at a world position.</summary>
    public static SceneObject At(Vector3 position) => SceneObject.Create("Object", o => o.Transform.Position = position);
    public static SceneObject At(float x, float y, float z) => At(new Vector3(x, y, z));
}
