namespace Game;

/// <summary>Per-axis setters for position, scale and rotation. Euler angles are in degrees and read back as 0 to 360.</summary>
public static class TransformExtension
{
    public static void SetPosition(this Transform t, float x, float y, float z) => t.Position = new(x, y, z);
    public static void SetPositionX(this Transform t, float x) => t.Position = t.Position with { X = x };
    public static void SetPositionY(this Transform t, float y) => t.Position = t.Position with { Y = y };
    public static void SetPositionZ(this Transform t, float z) => t.Position = t.Position with { Z = z };
    public static void AddPosition(this Transform t, float x, float y, float z) => t.Position += new Vector3(x, y, z);
    public static void AddPositionX(this Transform t, float x) => t.Position += new Vector3(x, 0, 0);
    public static void AddPositionY(this Transform t, float y) => t.Position += new Vector3(0, y, 0);
    public static void AddPositionZ(this Transform t, float z) => t.Position += new Vector3(0, 0, z);

    public static void SetLocalPosition(this Transform t, float x, float y, float z) => t.LocalPosition = new(x, y, z);
    public static void SetLocalPositionX(this Transform t, float x) => t.LocalPosition = t.LocalPosition with { X = x };
    public static void SetLocalPositionY(this Transform t, float y) => t.LocalPosition = t.LocalPosition with { Y = y };
    public static void SetLocalPositionZ(this Transform t, float z) => t.LocalPosition = t.LocalPosition with { Z = z };
    public static void AddLocalPosition(this Transform t, float x, float y, float z) => t.LocalPosition += new Vector3(x, y, z);
    public static void AddLocalPositionX(this Transform t, float x) => t.LocalPosition += new Vector3(x, 0, 0);
    public static void AddLocalPositionY(this Transform t, float y) => t.LocalPosition += new Vector3(0, y, 0);
    public static void AddLocalPositionZ(this Transform t, float z) => t.LocalPosition += new Vector3(0, 0, z);

    public static void SetLocalScale(this Transform t, float x, float y, float z) => t.LocalScale = new(x, y, z);
    public static void SetLocalScaleX(this Transform t, float x) => t.LocalScale = t.LocalScale with { X = x };
    public static void SetLocalScaleY(this Transform t, float y) => t.LocalScale = t.LocalScale with { Y = y };
    public static void SetLocalScaleZ(this Transform t, float z) => t.LocalScale = t.LocalScale with { Z = z };
    public static void AddLocalScale(this Transform t, float x, float y, float z) => t.LocalScale += new Vector3(x, y, z);
    public static void AddLocalScaleX(this Transform t, float x) => t.LocalScale += new Vector3(x, 0, 0);
    public static void AddLocalScaleY(this Transform t, float y) => t.LocalScale += new Vector3(0, y, 0);
    public static void AddLocalScaleZ(this Transform t, float z) => t.LocalScale += new Vector3(0, 0, z);

    public static void SetEulerAngles(this Transform t, float x, float y, float z) => t.Euler = new(x, y, z);
    public static void SetEulerAnglesX(this Transform t, float x) => t.Euler = t.Euler with { X = x };
    public static void SetEulerAnglesY(this Transform t, float y) => t.Euler = t.Euler with { Y = y };
    public static void SetEulerAnglesZ(this Transform t, float z) => t.Euler = t.Euler with { Z = z };
    public static void AddEulerAngles(this Transform t, float x, float y, float z) => t.Euler += new Vector3(x, y, z);
    public static void AddEulerAnglesX(this Transform t, float x) => t.Euler += new Vector3(x, 0, 0);
    public static void AddEulerAnglesY(this Transform t, float y) => t.Euler += new Vector3(0, y, 0);
    public static void AddEulerAnglesZ(this Transform t, float z) => t.Euler += new Vector3(0, 0, z);

    public static void SetLocalEulerAngles(this Transform t, float x, float y, float z) => t.LocalEuler = new(x, y, z);
    public static void SetLocalEulerAnglesX(this Transform t, float x) => t.LocalEuler = t.LocalEuler with { X = x };
    public static void SetLocalEulerAnglesY(this Transform t, float y) => t.LocalEuler = t.LocalEuler with { Y = y };
    public static void SetLocalEulerAnglesZ(this Transform t, float z) => t.LocalEuler = t.LocalEuler with { Z = z };
    public static void AddLocalEulerAngles(this Transform t, float x, float y, float z) => t.LocalEuler += new Vector3(x, y, z);
    public static void AddLocalEulerAnglesX(this Transform t, float x) => t.LocalEuler += new Vector3(x, 0, 0);
    public static void AddLocalEulerAnglesY(this Transform t, float y) => t.LocalEuler += new Vector3(0, y, 0);
    public static void AddLocalEulerAnglesZ(this Transform t, float z) => t.LocalEuler += new Vector3(0, 0, z);

    /// <summary>Resets the local position, rotation and scale to identity.</summary>
    public static void Reset(this Transform transform)
    {
        transform.LocalPosition = Vector3.Zero;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }

    public static void SetParentAndReset(this Transform transform, Transform? parent)
    {
        transform.SetParent(parent);
        transform.Reset();
    }

    /// <summary>Depth-first search by name, starting with the transform itself.</summary>
    public static Transform? FindSameNameChildRecursive(this Transform current, string name) => current.Find(name);
}
