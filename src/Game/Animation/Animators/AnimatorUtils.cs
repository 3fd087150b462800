namespace Game;

public static class AnimatorUtils
{
    public static bool HasParameter(Animator animator, string paramName) => FindParameter(animator, paramName) != null;

    public static AnimatorParameterInfo? FindParameter(Animator animator, NameHash name)
    {
        for (var i = 0; i < animator.Parameters.Count; i++)
            if (NameHash.Of(animator.Parameters[i].Name) == name) return animator.Parameters[i];
        return null;
    }
}
