namespace Game;

/// <summary>The terms on which a subtitle or a key hint is shown. <see cref="ScreenTexts"/> applies them.</summary>
public sealed record ScreenText
{
    /// <summary>
    /// A more urgent text replaces another before it could be read. A reminder is repeated anyway. A prompt answers what the player does or
    /// is offered at this moment, or is an order that is due now. It is a normal text once it has been read. Story lines replace each other
    /// at their script's pace.
    /// </summary>
    public enum Urgency { Reminder = -1, Normal, Prompt, Rescue, Story }

    /// <summary>The terms for talk that says nothing about the state of the game.</summary>
    public static readonly ScreenText Line = new() { When = Always };

    /// <summary>The terms for lines of a scene, which come and go with its script.</summary>
    public static readonly ScreenText StoryLine = new() { When = Always, Level = Urgency.Story };

    public Urgency Level { get; init; }

    /// <summary>Advice, which is out of place in menus, in story scenes and after a boss's death.</summary>
    public bool IsHint { get; init; }

    /// <summary>Wants to be up for as long as it is true, so it can make room for a passing text and come back.</summary>
    public bool IsStanding { get; init; }

    /// <summary>
    /// Whether what the text says is true. Only then does it go up, and it is taken down as soon as this is false. It isn't enough to
    /// repeat what made the text due: "Break it!" is true while the thing stands, not while the player is near.
    /// </summary>
    public required Func<bool> When { get; init; }

    public bool IsTrue => When() && (!IsHint || ScreenTexts.AllowsHints);

    /// <summary>The condition of a text that can't become untrue, such as a greeting.</summary>
    public static bool Always() => true;
}
