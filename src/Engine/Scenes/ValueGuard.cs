using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Checks for setters whose values reach the physics solver, where a NaN would throw a step later, far from its cause.
/// Each returns whether the value is valid, and logs an error that names the object and the member if it is not.
/// </summary>
static class ValueGuard
{
    public static bool IsFinite(Vector3 value, SceneObject? owner, [CallerMemberName] string member = "") =>
        float.IsFinite(value.LengthSquared()) || Refuse(value, owner, member);

    public static bool IsFinite(Quaternion value, SceneObject? owner, [CallerMemberName] string member = "") =>
        float.IsFinite(value.LengthSquared()) || Refuse(value, owner, member);

    public static bool IsPositive(float value, SceneObject? owner, [CallerMemberName] string member = "") =>
        value > 0 && float.IsFinite(value) || Refuse(value, owner, member);

    static bool Refuse(object value, SceneObject? owner, string member)
    {
        Log.Error($"{owner?.Path ?? "Unattached component"}: refused the invalid value {value} for {member}.");
        return false;
    }
}
