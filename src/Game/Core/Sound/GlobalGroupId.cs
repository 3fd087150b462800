namespace Game;

/// <summary>Shares one shuffle bag per ID range among all callers, until the map is left.</summary>
public sealed class GlobalGroupId : SingletonMonoBehaviour<GlobalGroupId>
{
    readonly Dictionary<string, GroupId> _groupIds = [];

    public string? GetId(string? id)
    {
        if (string.IsNullOrEmpty(id)) return id;
        if (!_groupIds.TryGetValue(id, out var group)) _groupIds[id] = group = new GroupId(id);
        return group.Get();
    }

    public void Clear() => _groupIds.Clear();
}
