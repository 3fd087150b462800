namespace Game;

/// <summary>The mouth shapes of a voice line.</summary>
public sealed class LipSyncData
{
    /// <summary>A vowel (a, i, u, e or o) with its start time and length in seconds.</summary>
    public readonly record struct Shape(float Time, float Length, char Vowel);

    public Shape[] Shapes = [];
}
