namespace Engine;

/// <summary>A sound that can be played. Its length is known at once; its samples are made when they are first needed.</summary>
public sealed class AudioClip(string name, float length)
{
    public string Name { get; } = name;

    /// <summary>Seconds.</summary>
    public float Length { get; } = length;

    public override string ToString() => Name;
}
