namespace Game;

/// <summary>The terms on which a subtitle or a key hint is shown. <see cref="ScreenTexts"/> applies them.</summary>
public sealed record ScreenText
{
    /// <summary>
    /// A more urgent text replaces another before it could be read. A prompt answers what the player does or is offered at this moment, and
    /// is a normal text once it has been read. Story lines replace each other at their script's pace.
    /// </summary>
    public enum Urgency { Normal, Prompt, Rescue, Story }

    public static readonly ScreenText Line = new(), StoryLine = new() { Level = Urgency.Story };

    public Urgency Level { get; init; }

    /// <summary>Advice, which is out of place in menus, in story scenes and after a boss's death.</summary>
    public bool IsHint { get; init; }

    /// <summary>Wants to be up for as long as it is true, so it can make room for a passing text and come back.</summary>
    public bool IsStanding { get; init; }

    /// <summary>The text is taken down as soon as this is false.</summary>
    public Func<bool>? When { get; init; }

    public bool IsTrue => When?.Invoke() != false && (!IsHint || ScreenTexts.AllowsHints);
}
