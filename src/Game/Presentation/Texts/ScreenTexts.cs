namespace Game;

/// <summary>
/// Decides which text is up: one at a time, at least for as long as it takes to read, and never longer than it is true. Subtitles and key
/// hints ask here before they show anything, and the partner before she speaks.
/// </summary>
[Runs(Late = LateOrder.Texts)]
public sealed class ScreenTexts : SingletonMonoBehaviour<ScreenTexts>
{
    /// <summary>How long a standing text waits after a passing one, which another often follows.</summary>
    const float PauseSeconds = 1;

    object? _owner;
    float _shownSeconds, _readingSeconds, _pauseSeconds;

    /// <summary>Holds back all hints. A boss does so from its death on.</summary>
    public Holds HintsOff { get; } = new();

    /// <summary>The terms of the text that is up, or null.</summary>
    public ScreenText? Current { get; private set; }

    /// <summary>Whether the text that is up, if any, has been there for as long as it takes to read.</summary>
    public bool IsRead => Current == null || _shownSeconds >= _readingSeconds;

    /// <summary>Whether texts are hidden behind the option menu.</summary>
    public static bool IsCovered => Framework.InstanceOrNull?.IsPause(Framework.PauseType.Option) == true;

    internal static bool AllowsHints =>
        !IsCovered && !GameManager.Instance.IsLoading && GameManager.Instance.GameHealth.IsAlive()
        && !EventSpotManager.IsSceneRunning && !Instance.HintsOff.Any;

    /// <summary>Seconds that a text takes to notice and read. Japanese and Korean say more with fewer characters.</summary>
    public static float ReadingSeconds(string text)
    {
        const float MinSeconds = 1;
        const char FirstKana = '\u3040', FirstHangul = '\uAC00', LastHangul = '\uD7A3';
        var seconds = 0f;
        foreach (var c in text)
            seconds += 1 / (c < FirstKana ? 13f : c is >= FirstHangul and <= LastHangul ? 8f : 6f);
        return MathF.Max(seconds, MinSeconds);
    }

    /// <summary>Whether a text could go up now. Ask this before saying a line that is useless without its text.</summary>
    public bool CanShow(ScreenText text) => text.IsTrue && (Current == null || GivesWayTo(text));

    /// <summary>Puts a text up in place of the current one. Returns false if that must stay.</summary>
    /// <param name="owner">What shows the text. It must take it down when <see cref="IsUp"/> turns false.</param>
    public bool TryShow(object owner, ScreenText text, float readingSeconds)
    {
        var hasBeenSeen = _shownSeconds > 0;
        if (!text.IsTrue || Current != null && hasBeenSeen && !GivesWayTo(text)) return false;
        if (Current == null && text is { IsStanding: true, Level: <= ScreenText.Urgency.Normal } && _pauseSeconds > 0) return false;
        _owner = owner;
        Current = text;
        _shownSeconds = 0;
        _readingSeconds = readingSeconds;
        return true;
    }

    public bool IsUp(object owner) => _owner == owner;

    public void Remove(object owner)
    {
        if (_owner != owner) return;
        _pauseSeconds = Current!.IsStanding ? 0 : PauseSeconds;
        _owner = null;
        Current = null;
    }

    protected override void LateStep()
    {
        _pauseSeconds -= Clock.RealDelta;
        if (Current == null) return;
        _shownSeconds += Clock.Delta;
        if (!IsCovered && !Current.IsTrue) Remove(_owner!);
    }

    bool GivesWayTo(ScreenText text)
    {
        // Once a text has been read, its urgency no longer counts, unless it is a rescue.
        var current = Current!;
        var isDone = IsRead && current.Level <= ScreenText.Urgency.Prompt;
        var level = IsRead && current.Level == ScreenText.Urgency.Prompt ? ScreenText.Urgency.Normal : current.Level;
        if (text.Level > level || text.Level == ScreenText.Urgency.Story) return true;
        return (text.Level == level || isDone) && (current.IsStanding ? IsRead || !text.IsStanding : IsRead && !text.IsStanding);
    }
}
