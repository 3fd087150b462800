namespace Engine;

/// <summary>The kinds of content that a string setting can refer to.</summary>
public enum Named
{
    Object, Sound, Voice, Talk, Music, Event, OthersEvent, State, Layer, Tag, Map, Scene, Caption, Template,
    AnimatorParameter, AnimatorState,
}

/// <summary>Marks a string setting as a reference to content, so that the content tests can validate it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NamesAttribute(Named what) : Attribute
{
    public Named Kind { get; } = what;
}
