/*
 * Searches the hierarchy once per bone name and answers from a dictionary afterwards; Wake seeds
 * it with preset bones.
 */
namespace Game;

/// <summary>Finds descendant bones by name and caches the results, including misses.</summary>
public sealed class SkeletonRoot : Component
{
    public Transform[] _InitialCacheBones = [];

    readonly Dictionary<string, Transform?> _cachedBones = [];

    public Transform? FindBone(string boneName)
    {
        if (!_cachedBones.TryGetValue(boneName, out var bone)) _cachedBones[boneName] = bone = Transform.Find(boneName);
        // A bone destroyed since it was cached yields null, without a new search.
        return bone.Alive();
    }

    protected override void Wake()
    {
        foreach (var bone in _InitialCacheBones) _cachedBones[bone.Object.Name] = bone;
    }
}
