using System.Globalization;
using System.Text;

namespace Twinsight.Engine;

/// <summary>Prepares Arabic text for <see cref="Text"/>, which draws characters from left to right in the given order.</summary>
public static class ArabicText
{
    private const char Lam = '\u0644', Stretcher = '\u0640', FirstForm = '\uFE80', FirstLamAlef = '\uFEF5';
    private const string Alefs = "\u0622\u0623\u0625\u0627";

    // The number of forms of each letter from U+0621 on: 4 if it joins both neighbours, 2 if only the previous one.
    private const string FormsFrom0621 = "122224242444442222444444440000004444444224";

    private enum Kind { RightToLeft, LeftToRight, Number, Neutral }

    /// <summary>
    /// Converts text from reading order to display order, with joined letters. Numbers, words of other scripts and tags stay readable, marks
    /// stay with their letters, and line breaks are kept.
    /// </summary>
    /// <param name="easternDigits">Whether to write numbers with Eastern Arabic digits.</param>
    public static string Shape(string text, bool easternDigits = false)
    {
        var line = new List<Letter>(text.Length);
        var result = new StringBuilder(text.Length);
        Tag? tag = null;
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            if (c == '\n')
            {
                WriteLine(line, result);
                result.Append(c);
                line.Clear();
            }
            else if (Tag.Read(text, ref i, ref tag)) continue;
            else if (IsMark(c))
            {
                if (line.Count > 0) line[^1] = line[^1] with { Marks = line[^1].Marks + c };
            }
            else if (!IsDropped(c))
            {
                // The number in a placeholder such as {0} must stay readable for string formatting.
                bool counts = char.IsAsciiDigit(c) && easternDigits && !IsInPlaceholder(text, i);
                line.Add(new Letter(counts ? (char)(c - '0' + '\u0660') : c, tag));
            }
        }
        WriteLine(line, result);
        return result.ToString();
    }

    /// <summary>Whether a text contains Arabic letters that haven't been joined yet.</summary>
    public static bool IsUnshaped(string text) => text.AsSpan().IndexOfAnyInRange('\u0621', '\u064A') >= 0;

    /// <summary>
    /// Breaks a text in display order into lines, starting at its right end. If <see cref="Text"/> broke it from the left, the end of the text
    /// would be on the first line.
    /// </summary>
    /// <param name="widths">The width of each character, from <see cref="Text.CharacterWidths"/>.</param>
    /// <param name="breaksWords">Whether a word was too long for a line and had to be split.</param>
    public static string Wrap(string shaped, float[] widths, float width, out bool breaksWords)
    {
        breaksWords = false;
        var result = new StringBuilder(shaped.Length);
        var letters = new List<Letter>();
        var places = new List<float>();
        Tag? tag = null;
        for (int i = 0; i < shaped.Length; i++)
        {
            if (Tag.Read(shaped, ref i, ref tag)) continue;
            if (shaped[i] != '\n')
            {
                letters.Add(new Letter(shaped[i], tag));
                places.Add(widths[i]);
                continue;
            }
            breaksWords |= WriteWrapped(letters, places, width, result);
            result.Append('\n');
            letters.Clear();
            places.Clear();
        }
        breaksWords |= WriteWrapped(letters, places, width, result);
        return result.ToString();
    }

    /// <summary>Returns whether a word had to be split.</summary>
    private static bool WriteWrapped(List<Letter> letters, List<float> widths, float width, StringBuilder result)
    {
        bool breaksWords = false;
        for (int end = letters.Count; end > 0;)
        {
            int start = end, gap = -1;
            for (float used = 0; start > 0; start--)
            {
                used += widths[start - 1];
                if (letters[start - 1].Character == ' ') gap = start - 1;
                else if (used > width && start < end) break;
            }
            // A word longer than the line is split at the end of the line.
            if (start > 0 && gap >= 0) start = gap + 1;
            else breaksWords |= start > 0;
            Write(letters.GetRange(start, end - start), result);
            end = start > 0 && letters[start - 1].Character == ' ' ? start - 1 : start;
            if (end > 0) result.Append('\n');
        }
        return breaksWords;
    }

    private static void WriteLine(List<Letter> line, StringBuilder result) =>
        Write(line.Exists(l => IsRightToLeft(l.Character)) ? Reorder(Join(line)) : line, result);

    private static void Write(List<Letter> line, StringBuilder result)
    {
        Tag? open = null;
        foreach (var letter in line)
        {
            Tag.Change(open, letter.Tag, result);
            open = letter.Tag;
            result.Append(letter.Character).Append(letter.Marks);
        }
        Tag.Change(open, null, result);
    }

    /// <summary>Replaces each letter by its joined form.</summary>
    private static List<Letter> Join(List<Letter> line)
    {
        var joined = new List<Letter>(line.Count);
        for (int i = 0; i < line.Count; i++)
        {
            char c = line[i].Character, next = i + 1 < line.Count ? line[i + 1].Character : ' ';
            bool before = i > 0 && FormsOf(line[i - 1].Character) == 4 && FormsOf(c) >= 2;
            if (c == Lam && Alefs.Contains(next))
            {
                joined.Add(line[i] with
                {
                    Character = (char)(FirstLamAlef + Alefs.IndexOf(next) * 2 + (before ? 1 : 0)),
                    Marks = line[i].Marks + line[i + 1].Marks
                });
                i++;
                continue;
            }
            bool after = FormsOf(c) == 4 && FormsOf(next) >= 2;
            joined.Add(c == Stretcher || FormsOf(c) == 0 ? line[i] : line[i] with { Character = (char)(FirstFormOf(c) + (before ? 1 : 0) + (after ? 2 : 0)) });
        }
        return joined;
    }

    /// <summary>Reverses the line, except for the numbers and foreign words in it.</summary>
    private static List<Letter> Reorder(List<Letter> line)
    {
        var shown = new List<Letter>(line.Count);
        for (int end = line.Count; end > 0;)
        {
            int start = StartOfRun(line, end);
            if (end - start == 1) shown.Add(line[start] with { Character = Mirrored(line[start].Character, KindAt(line, start)) });
            else shown.AddRange(line.GetRange(start, end - start));
            end = start;
        }
        return shown;
    }

    /// <summary>Returns the start of the number or foreign words that end before an index. Any other character is a run of its own.</summary>
    private static int StartOfRun(List<Letter> line, int end)
    {
        int start = end - 1;
        var last = KindAt(line, start);
        if (last is not (Kind.Number or Kind.LeftToRight)) return start;
        // Spaces and punctuation between foreign words belong to them, and so do the numbers that follow.
        for (int i = start; i >= 0 && KindAt(line, i) is var kind and not Kind.RightToLeft; i--)
            if (kind == Kind.LeftToRight) start = i;
        if (KindAt(line, start) == Kind.LeftToRight) return start;
        while (start > 0 && KindAt(line, start - 1) == Kind.Number) start--;
        return start;
    }

    private static Kind KindAt(List<Letter> line, int index)
    {
        char c = line[index].Character;
        if (char.IsDigit(c) || char.IsSurrogate(c)) return Kind.Number;
        if (IsRightToLeft(c)) return Kind.RightToLeft;
        if (char.IsLetter(c) || char.GetUnicodeCategory(c) == UnicodeCategory.NonSpacingMark) return Kind.LeftToRight;
        bool digitBefore = index > 0 && char.IsDigit(line[index - 1].Character), digitAfter = index + 1 < line.Count && char.IsDigit(line[index + 1].Character);
        bool belongsToNumber = c switch
        {
            '.' or ',' or ':' or '/' or '\u066B' or '\u066C' or '\u00A0' => digitBefore && digitAfter,
            '+' or '-' or '\u2212' => !digitBefore && digitAfter,
            '\u00D7' => digitBefore || digitAfter,
            _ => false,
        };
        return belongsToNumber ? Kind.Number : Kind.Neutral;
    }

    private static char Mirrored(char c, Kind kind)
    {
        const string Brackets = "()[]{}<>\u00AB\u00BB\u2039\u203A";
        int index = kind == Kind.Neutral ? Brackets.IndexOf(c) : -1;
        return index < 0 ? c : Brackets[index ^ 1];
    }

    private static int FormsOf(char c) => c switch
    {
        Stretcher => 4,
        >= '\u0621' and <= '\u064A' => FormsFrom0621[c - '\u0621'] - '0',
        _ => 0,
    };

    private static char FirstFormOf(char letter)
    {
        int form = FirstForm;
        for (char c = '\u0621'; c < letter; c++) form += FormsFrom0621[c - '\u0621'] - '0';
        return (char)form;
    }

    private static bool IsRightToLeft(char c) => !char.IsDigit(c) && IsOfRightToLeftScript(c);

    /// <summary>Whether a text renderer would reorder the character, because it belongs to a script that is read from right to left.</summary>
    internal static bool IsOfRightToLeftScript(char c) => c is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC';

    /// <summary>Whether the character is a mark above or below the previous letter.</summary>
    private static bool IsMark(char c) => c is >= '\u0610' and <= '\u061A' or >= '\u064B' and <= '\u065F' or '\u0670';

    /// <summary>Whether the character only controls the text direction, which this class has already applied.</summary>
    private static bool IsDropped(char c) =>
        c is '\u200E' or '\u200F' or >= '\u202A' and <= '\u202E' or >= '\u2066' and <= '\u2069' or '\r';

    private static bool IsInPlaceholder(string text, int index)
    {
        int start = text.LastIndexOf('{', index);
        return start >= 0 && text.IndexOf('}', start) > index;
    }

    private readonly record struct Letter(char Character, Tag? Tag, string? Marks = null);

    /// <summary>An open tag around a letter, with the tags outside it.</summary>
    private sealed record Tag(string Opening, Tag? Outer)
    {
        private string Name => Opening[1..Opening.IndexOf('=')];

        /// <summary>Reads the tag at an index, moves the index to its end and updates the open tags. Returns false when there is none.</summary>
        public static bool Read(string text, ref int index, ref Tag? open)
        {
            if (text[index] != '<' || Markup.ReadTag(text, index) is not (var length and > 0)) return false;
            open = text[index + 1] == '/' ? open?.Without(text.Substring(index + 2, length - 3)) : new Tag(text.Substring(index, length), open);
            index += length - 1;
            return true;
        }

        /// <summary>Returns the tags that stay open after the innermost tag with this name was closed.</summary>
        private Tag? Without(string name) => Name == name ? Outer : this with { Outer = Outer?.Without(name) };

        /// <summary>Writes the closing and opening tags between two letters.</summary>
        public static void Change(Tag? from, Tag? to, StringBuilder result)
        {
            if (from == to) return;
            for (; from != null && !IsAround(from, to); from = from.Outer) result.Append("</").Append(from.Name).Append('>');
            Open(from, to, result);
        }

        private static void Open(Tag? from, Tag? to, StringBuilder result)
        {
            if (to == from || to == null) return;
            Open(from, to.Outer, result);
            result.Append(to.Opening);
        }

        private static bool IsAround(Tag tag, Tag? inner)
        {
            for (; inner != null; inner = inner.Outer)
                if (inner == tag) return true;
            return false;
        }
    }
}
