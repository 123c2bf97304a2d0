using System.Globalization;

namespace Twinsight.Engine;

/// <summary>Finds the positions for a caret in a text, by characters as the reader sees them or by words.</summary>
internal static class CaretPositions
{
    public static int After(string text, int index) => index + StringInfo.GetNextTextElementLength(text, index);

    public static int Before(string text, int index)
    {
        int start = 0;
        for (int next = 0; next < index; next = After(text, next)) start = next;
        return start;
    }

    /// <summary>Returns the end of the word at an index, or of the next word.</summary>
    public static int WordEnd(string text, int index)
    {
        while (index < text.Length && !IsOfWord(text[index])) index++;
        while (index < text.Length && IsOfWord(text[index])) index++;
        return index;
    }

    /// <summary>Returns the start of the word before an index.</summary>
    public static int WordStart(string text, int index)
    {
        while (index > 0 && !IsOfWord(text[index - 1])) index--;
        while (index > 0 && IsOfWord(text[index - 1])) index--;
        return index;
    }

    // Combining marks and the halves of surrogate pairs count as parts of a word.
    private static bool IsOfWord(char c) =>
        char.IsLetterOrDigit(c) || c == '_' || char.IsSurrogate(c) || CharUnicodeInfo.GetUnicodeCategory(c) == UnicodeCategory.NonSpacingMark;
}
