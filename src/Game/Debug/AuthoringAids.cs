namespace Game;

// Markers and queries for authoring tools. The running game reads none of them.

/// <summary>Names the skeleton's root bone for a tool that swaps a character's model.</summary>
public sealed class ModelAssetReplacer : Component
{
    public string OverrideSkeletonRootName = "";
}

/// <summary>Asks a tool to set up culling for small objects below this one.</summary>
public sealed class LODCullingAttacher : Component
{
    public float LODCullingSize = 2;
}

/// <summary>Exempts the object from tools that change shadow casting in bulk.</summary>
public sealed class DontChangeCastShadow : Component;

public static class AnimatorExtension
{
    const string EditorOnly = "(This function is editor only)";

    public static string GetCurrentStateName(this Animator animator, int layerNo) => EditorOnly;
    public static string GetNextStateName(this Animator animator, int layerNo) => EditorOnly;
}
