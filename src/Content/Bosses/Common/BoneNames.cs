namespace Content;

/// <summary>Names for bones that come in pairs or rows.</summary>
static class BoneNames
{
    /// <summary>The side is -1 for the left and 1 for the right.</summary>
    public static string Suffix(int side) => side < 0 ? "L" : "R";

    /// <summary>The stem with each index from 0, as in "Finger0".</summary>
    public static NameHash[] Numbered(string stem, int count) => [.. Enumerable.Range(0, count).Select(i => NameHash.Of($"{stem}{i}"))];
}
