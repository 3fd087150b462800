namespace Game;

/// <summary>The points that bosses aim and look at: the player's head and the partner's neck.</summary>
public static class BossTarget
{
    public static Transform Player => ReferenceResolver.GetLookTransform(ReferenceResolver.Type.Player)!;
    public static Transform Partner => ReferenceResolver.GetLookTransform(ReferenceResolver.Type.Partner)!;

    public static Transform Of(bool isPlayerTarget) => isPlayerTarget ? Player : Partner;
}
