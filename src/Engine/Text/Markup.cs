using System.Globalization;
using System.Text;

namespace Twinsight.Engine;

/// <summary>A text with its tags taken out: what is shown, and how each stretch of it differs from the rest.</summary>
/// <remarks>
/// Known are &lt;color=#RRGGBB&gt; (or a plain name such as red), &lt;size=24&gt; or &lt;size=80%&gt;, &lt;link=name&gt;, and what
/// closes them. Anything else in angle brackets is text.
/// </remarks>
internal sealed class Markup
{
    // Together these two keep characters in the order given, whatever script they belong to.
    private const char KeepOrder = '\u202D', EndKeepOrder = '\u202C';

    // Nowhere near it does a line break, as long as there is another place.
    private const char Joiner = '\u2060';

    private static readonly Dictionary<string, SKColor> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = SKColors.White, ["black"] = SKColors.Black, ["red"] = SKColors.Red, ["green"] = new(0, 128, 0), ["blue"] = SKColors.Blue,
        ["yellow"] = SKColors.Yellow, ["orange"] = SKColors.Orange, ["purple"] = SKColors.Purple, ["grey"] = SKColors.Gray, ["gray"] = SKColors.Gray,
    };

    private readonly StringBuilder _shown = new();
    private readonly List<int> _source = [];
    private readonly List<(SKColor? Color, float Size, bool Relative, string? Link)> _open = [];

    public Markup(string text)
    {
        Source = text;
        bool keepOrder = HasRightToLeft(text);
        if (keepOrder) Show(KeepOrder, 0);
        int start = 0;
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            if (c == '\r') continue;
            if (c == '<' && ReadTag(text, i) is var length and > 0)
            {
                Close(ref start);
                Apply(text.AsSpan(i + 1, length - 2));
                i += length - 1;
                continue;
            }
            // An order that is kept ends with its paragraph.
            if (c == '\n' && keepOrder) Show(EndKeepOrder, i);
            Show(c, i);
            if (c == '\n' && keepOrder) Show(KeepOrder, i + 1);
            if (i + 1 < text.Length && AreOnePhrase(c, text[i + 1])) Show(Joiner, i);
        }
        if (keepOrder) Show(EndKeepOrder, text.Length);
        Close(ref start);
        Shown = _shown.ToString();
        _source.Add(text.Length);
    }

    /// <summary>The text as it was given.</summary>
    public string Source { get; }

    public string Shown { get; }

    public List<MarkupSpan> Spans { get; } = [];

    /// <summary>Where a shown character stands in the text as it was given.</summary>
    public int SourceIndex(int shown) => _source[Math.Min(shown, _source.Count - 1)];

    /// <summary>Whether a line was broken where Japanese does not like it, before or after the character.</summary>
    public static bool IsJoiner(int character) => character == Joiner;

    // Japanese has no spaces. Its words end in hiragana or have none, so a phrase begins where these give way to other letters.
    // Two of them stand politely before a word instead, and one is always the end of a phrase. A number belongs to what it counts.
    private static bool AreOnePhrase(char c, char next)
    {
        if (char.IsAsciiDigit(c)) return IsHiragana(next) || IsKanji(next);
        if (!IsJapanese(c)) return false;
        if (!IsJapanese(next)) return next is '！' or '？' or '。' or '、';
        if (c == 'を') return false;
        return IsHiragana(next) ? IsHiragana(c) || !IsPolite(next) : !IsHiragana(c) || IsPolite(c);
    }

    private static bool IsPolite(char c) => c is 'お' or 'ご';

    private static bool IsHiragana(char c) => c is >= '\u3041' and <= '\u309F';

    private static bool IsKanji(char c) => c is >= '\u4E00' and <= '\u9FFF' or '\u3005';

    private static bool IsJapanese(char c) => IsHiragana(c) || IsKanji(c) || c is >= '\u30A1' and <= '\u30FF' and not '\u30FB';

    private static bool HasRightToLeft(string text)
    {
        foreach (char c in text)
            if (ArabicText.IsOfRightToLeftScript(c)) return true;
        return false;
    }

    private void Show(char c, int source)
    {
        _shown.Append(c);
        _source.Add(source);
    }

    private void Close(ref int start)
    {
        if (_shown.Length == start) return;
        SKColor? color = null;
        string? link = null;
        float size = 0, factor = 1;
        foreach (var tag in _open)
        {
            color = tag.Color ?? color;
            link = tag.Link ?? link;
            if (tag.Relative) factor *= tag.Size;
            else if (tag.Size > 0) (size, factor) = (tag.Size, 1);
        }
        Spans.Add(new MarkupSpan(start, _shown.Length - start, color, size, factor, link));
        start = _shown.Length;
    }

    /// <summary>The length of the tag that begins at an opening bracket, 0 when this is none.</summary>
    public static int ReadTag(string text, int start)
    {
        int end = text.IndexOf('>', start);
        if (end < 0) return 0;
        var tag = text.AsSpan(start + 1, end - start - 1);
        return tag is "/color" or "/size" or "/link" || Parse(tag) != null ? end - start + 1 : 0;
    }

    private static (SKColor? Color, float Size, bool Relative, string? Link)? Parse(ReadOnlySpan<char> tag)
    {
        int equals = tag.IndexOf('=');
        if (equals < 0) return null;
        var value = tag[(equals + 1)..].Trim('"');
        switch (tag[..equals])
        {
            case "color":
                var name = value.ToString();
                return Names.TryGetValue(name, out var color) || TryHex(name, out color) ? (color, 0, false, null) : null;
            case "size":
                bool relative = value.EndsWith("%");
                if (!float.TryParse(relative ? value[..^1] : value, CultureInfo.InvariantCulture, out float size) || size <= 0) return null;
                return (null, relative ? size / 100 : size, relative, null);
            case "link":
                return (null, 0, false, value.ToString());
            default:
                return null;
        }
    }

    // Texts write transparency last, Skia reads it first.
    private static bool TryHex(string text, out SKColor color) =>
        SKColor.TryParse(text.Length == 9 ? "#" + text[7..] + text[1..7] : text, out color) && text.StartsWith('#');

    private void Apply(ReadOnlySpan<char> tag)
    {
        if (Parse(tag) is { } opened)
        {
            _open.Add(opened);
            return;
        }
        for (int i = _open.Count - 1; i >= 0; i--)
        {
            if (!(tag switch { "/color" => _open[i].Color != null, "/link" => _open[i].Link != null, _ => _open[i].Size > 0 })) continue;
            _open.RemoveAt(i);
            return;
        }
    }
}
