namespace Game;

/// <summary>Finds the bones below it by name and remembers them, also those that are missing.</summary>
public sealed class SkeletonRoot : Component
{
    public Transform[] _InitialCacheBones = [];

    readonly Dictionary<string, Transform?> _cachedBones = [];

    public Transform? FindBone(string boneName)
    {
        if (!_cachedBones.TryGetValue(boneName, out var bone)) _cachedBones[boneName] = bone = Transform.Find(boneName);
        return bone.Alive();
    }

    protected override void Wake()
    {
        foreach (var bone in _InitialCacheBones) _cachedBones[bone.Object.Name] = bone;
    }
}
