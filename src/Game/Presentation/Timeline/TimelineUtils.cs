namespace Game;

/// <summary>Helpers for the builders of sequences.</summary>
public static class TimelineUtils
{
    public const float MinClipDuration = 0.0666f;

    /// <summary>Fills a director's reference table and, with <paramref name="isPropagate"/>, those of the directors it controls.</summary>
    public static void SetReferenceValues(Director director, IReadOnlyDictionary<string, object> table, bool isPropagate)
    {
        foreach (var (name, value) in table) director.SetReference(name, value);
        if (!isPropagate || director.Sequence is not { } sequence) return;
        foreach (var clip in sequence.Tracks.SelectMany(t => t.Clips).OfType<InheritableControlPlayableAsset>())
            clip.ReferenceValues = table;
    }

    /// <summary>Whether every clip lasts at least <see cref="MinClipDuration"/>.</summary>
    public static bool CheckClipDuration(IEnumerable<Clip> clips) => clips.All(clip => clip.Duration >= MinClipDuration);
}
