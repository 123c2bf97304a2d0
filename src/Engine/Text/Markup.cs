using System.Globalization;
using System.Text;

namespace Twinsight.Engine;

/// <summary>Separates a text into the visible characters and the styles set by its tags.</summary>
/// <remarks>
/// Supported tags are &lt;color=#RRGGBB&gt; (or a name such as red), &lt;size=24&gt;, &lt;size=80%&gt; and &lt;link=name&gt;, with their
/// closing tags. Anything else in angle brackets is normal text.
/// </remarks>
internal sealed class Markup
{
    // These control characters keep the characters of all scripts in the given order.
    private const char KeepOrder = '\u202D', EndKeepOrder = '\u202C';

    // This character prevents a line break beside it, unless there is no other place.
    private const char Joiner = '\u2060';

    private static readonly Dictionary<string, SKColor> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = SKColors.White, ["black"] = SKColors.Black, ["red"] = SKColors.Red, ["green"] = new(0, 128, 0), ["blue"] = SKColors.Blue,
        ["yellow"] = SKColors.Yellow, ["orange"] = SKColors.Orange, ["purple"] = SKColors.Purple, ["grey"] = SKColors.Gray, ["gray"] = SKColors.Gray,
    };

    private readonly StringBuilder _visible = new();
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
            // The control characters only work within a paragraph, so repeat them after each line feed.
            if (c == '\n' && keepOrder) Show(EndKeepOrder, i);
            Show(c, i);
            if (c == '\n' && keepOrder) Show(KeepOrder, i + 1);
            if (i + 1 < text.Length && AreOnePhrase(c, text[i + 1])) Show(Joiner, i);
        }
        if (keepOrder) Show(EndKeepOrder, text.Length);
        Close(ref start);
        VisibleText = _visible.ToString();
        _source.Add(text.Length);
    }

    /// <summary>The original text, including tags.</summary>
    public string Source { get; }

    public string VisibleText { get; }

    public List<MarkupSpan> Spans { get; } = [];

    /// <summary>Returns the index in <see cref="Source"/> of a visible character.</summary>
    public int SourceIndex(int shown) => _source[Math.Min(shown, _source.Count - 1)];

    /// <summary>Whether the character is the one that prevents line breaks, so that a break beside it is a bad one.</summary>
    public static bool IsJoiner(int character) => character == Joiner;

    // Whether a line shouldn't break between two characters. Japanese has no spaces, but most words end in hiragana, so a phrase starts where
    // hiragana is followed by other letters. Exceptions: the polite prefixes お and ご belong to the next word, and を always ends a phrase. A
    // number belongs to the word after it.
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
        _visible.Append(c);
        _source.Add(source);
    }

    private void Close(ref int start)
    {
        if (_visible.Length == start) return;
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
        Spans.Add(new MarkupSpan(start, _visible.Length - start, color, size, factor, link));
        start = _visible.Length;
    }

    /// <summary>Returns the length of the tag at an opening bracket; 0 when it isn't a tag.</summary>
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

    // Tags have the transparency last (#RRGGBBAA), but Skia expects it first.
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
