namespace Engine;

/// <summary>Whether a line may end between two characters.</summary>
enum LineBreak
{
    Never,

    /// <summary>Splits a word or phrase. Only for one that is wider than the line.</summary>
    Emergency,
    Allowed,
}

/// <summary>
/// Line-breaking rules. Latin and Korean text breaks at spaces and hyphens. Japanese has no spaces and breaks between phrases, which are
/// recognised by their script: one usually begins with kanji or katakana and ends with hiragana.
/// </summary>
static class LineBreaks
{
    const char NoBreakSpace = '\u00A0';

    // Closing characters never start a line, opening ones never end it.
    const string Closing = "、。，．・：；？！ー」』）］｝】〉》〕々ぁぃぅぇぉっゃゅょァィゥェォッャュョ,.!?:;)]}%”’…";
    const string Opening = "「『（［｛【〈《〔([{“‘";

    /// <summary>Punctuation after which a Japanese phrase may begin.</summary>
    const string Pauses = "、。，．・：；？！」』）］｝】〉》〕…";

    /// <summary>Hiragana that join two parts of a word, as in やり直す, 真ん中 and お面.</summary>
    const string Joining = "おごきぎしじちぢびみりん";

    /// <summary>These do so only right after kanji, as in 受け取る.</summary>
    const string JoiningAfterKanji = "いえけげせぜねべめれ";

    /// <param name="before">The character before <paramref name="last"/>, or the default at the start of the text.</param>
    public static LineBreak Between(char before, char last, char next)
    {
        if (last == NoBreakSpace || char.IsWhiteSpace(next) || Closing.Contains(next) || Opening.Contains(last)) return LineBreak.Never;
        return EndsWordOrPhrase(before, last, next) ? LineBreak.Allowed : LineBreak.Emergency;
    }

    static bool EndsWordOrPhrase(char before, char last, char next)
    {
        // A particle stays with the name of a key before it, as in "E を押す".
        if (last == ' ') return !IsHiragana(next);
        // "D-pad" stays whole.
        if (last == '-') return char.IsLower(before);
        if (char.IsWhiteSpace(last) || last == 'を' || Pauses.Contains(last)) return true;
        if (Opening.Contains(next)) return IsJapanese(last);
        if (!IsHiragana(last) || IsHiragana(next)) return false;
        return !Joining.Contains(last) && !(IsKanji(before) && JoiningAfterKanji.Contains(last));
    }

    static bool IsHiragana(char c) => c is >= 'ぁ' and <= 'ゟ';
    static bool IsKanji(char c) => c is >= '\u4E00' and <= '\u9FFF' or '々';
    static bool IsJapanese(char c) => c is >= '\u3040' and <= '\u9FFF';
}
