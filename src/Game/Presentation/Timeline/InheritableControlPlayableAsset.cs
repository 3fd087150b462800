namespace Game;

/// <summary>A control clip that passes its director's reference table on to the nested directors.</summary>
public sealed class InheritableControlPlayableAsset : ControlClip
{
    /// <summary>Set by <see cref="TimelineUtils.SetReferenceValues"/>.</summary>
    public IReadOnlyDictionary<string, object>? ReferenceValues { get; set; }

    public override ClipBehaviour Build(Director director)
    {
        if (ReferenceValues is { } table)
            foreach (var nested in FindDirectors(director))
                if (nested != director) TimelineUtils.SetReferenceValues(nested, table, isPropagate: false);
        return base.Build(director);
    }
}
