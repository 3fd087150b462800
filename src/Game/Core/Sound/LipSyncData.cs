namespace Game;

/// <summary>What a mouth does while a voice is heard.</summary>
public sealed class LipSyncData
{
    /// <summary>A vowel out of a, i, u, e and o, in seconds from the beginning of the voice.</summary>
    public readonly record struct Shape(float Time, float Length, char Vowel);

    public Shape[] Shapes = [];
}
