namespace Engine;

/// <summary>The kinds of things that content names in texts.</summary>
public enum Named { Sound, Voice, Music, Event, OthersEvent, State, Layer, Tag, Map, Scene, Caption, Template, AnimatorParameter, AnimatorState }

/// <summary>Marks a setting that names something, so that a wrong name is found before anybody plays it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NamesAttribute(Named what) : Attribute
{
    public Named What { get; } = what;
}
