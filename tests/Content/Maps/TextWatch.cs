namespace Tests;

/// <summary>
/// Fails a playthrough when two of the texts in front of the eyes overlap, one is up that no longer holds, one waits behind another that
/// is less urgent, or one disappears before it could be read although nothing more urgent took its place.
/// </summary>
sealed class TextWatch(GameDriver game)
{
    ScreenTexts? _texts;
    SubtitleObject? _subtitle;
    KeyHint? _keyHint;
    ScreenText? _terms;
    string? _text;
    float _shownSeconds, _overdueSeconds;

    public void Check()
    {
        if (ScreenTexts.InstanceOrNull is not { } texts) return;
        if (texts != _texts) Watch(texts);
        var subtitle = _subtitle!._TextMesh.IsShown ? _subtitle.CurrentText : null;
        var keyHint = _keyHint!._Text.IsShown ? _keyHint._Text.Text : null;
        if (subtitle != null && keyHint != null) Fail($"\"{subtitle}\" and \"{keyHint}\" are up at once");
        if (Notice.Shown is { } notice && (subtitle != null ? _subtitle._TextMesh : keyHint != null ? _keyHint._Text : null) is { } other
            && Overlap(notice._Text, other)) Fail($"\"{notice._Text.Text}\" covers \"{subtitle ?? keyHint}\"");
        if (ScreenTexts.IsCovered) return;

        var text = subtitle ?? keyHint;
        var terms = texts.Current;
        if (text != null && terms is not { IsTrue: true }) Fail($"\"{text}\" is up, but untrue");
        var isOverdue = GameManager.Instance.SubtitleController.Waiting is { IsTrue: true } waiting && waiting.Level > terms?.Level;
        _overdueSeconds = isOverdue ? _overdueSeconds + Clock.Delta : 0;
        if (_overdueSeconds > 0.5f) Fail($"\"{text}\" hides what is more urgent");
        if (text != _text)
        {
            if (_text != null && _shownSeconds < ScreenTexts.ReadingSeconds(_text) && !GameManager.Instance.IsLoading
                && !MayGoUnread(_terms!, terms))
                Fail($"\"{_text}\" was up for only {_shownSeconds:0.0} s before \"{text}\"");
            _shownSeconds = 0;
        }
        (_text, _terms) = (text, terms);
        _shownSeconds += Clock.Delta;
    }

    static bool MayGoUnread(ScreenText text, ScreenText? next) =>
        text.IsStanding || text.Level == ScreenText.Urgency.Story || !text.IsTrue || next?.Level > text.Level;

    /// <summary>Compares the text boxes as seen from the eyes, which both face.</summary>
    static bool Overlap(TextMesh first, TextMesh second)
    {
        var (a, b) = (Seen(first), Seen(second));
        return Vector2.Abs(a.Center - b.Center) is var gap && gap.X < a.Half.X + b.Half.X && gap.Y < a.Half.Y + b.Half.Y;

        static (Vector2 Center, Vector2 Half) Seen(TextMesh text)
        {
            var at = Camera.Main!.Transform.PointToLocal(text.Transform.Position);
            return (new Vector2(at.X, at.Y) / at.Z, text.Layout * text.Transform.Scale.Y / 2 / at.Z);
        }
    }

    /// <summary>A restarted game has new texts.</summary>
    void Watch(ScreenTexts texts)
    {
        _texts = texts;
        _subtitle = game.The<SubtitleObject>();
        _keyHint = game.The<KeyHint>();
        _text = null;
    }

    static void Fail(string what) => throw new InvalidOperationException($"{what}, in {Map.Current?.MapID}.");
}
