namespace Engine;

/// <summary>A problem with stored data, and the file that could not be written or that holds what was set aside.</summary>
public readonly record struct StorageTrouble(StorageTrouble.Kind What, string? Path)
{
    public enum Kind { NotSaved, SavesSetAside, TrophiesSetAside, GameDamaged, GamesDamaged, OptionsDamaged }
}
