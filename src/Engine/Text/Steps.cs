using System.Globalization;

namespace Twinsight.Engine;

/// <summary>Goes through a text as a caret does: by what a reader takes for one letter, or by words.</summary>
internal static class Steps
{
    public static int After(string text, int index) => index + StringInfo.GetNextTextElementLength(text, index);

    public static int Before(string text, int index)
    {
        int start = 0;
        for (int next = 0; next < index; next = After(text, next)) start = next;
        return start;
    }

    /// <summary>The end of the word at an index, or of the next one.</summary>
    public static int WordEnd(string text, int index)
    {
        while (index < text.Length && !IsOfWord(text[index])) index++;
        while (index < text.Length && IsOfWord(text[index])) index++;
        return index;
    }

    /// <summary>The beginning of the word before an index.</summary>
    public static int WordStart(string text, int index)
    {
        while (index > 0 && !IsOfWord(text[index - 1])) index--;
        while (index > 0 && IsOfWord(text[index - 1])) index--;
        return index;
    }

    // Marks and halves of rarer letters belong to the letters around them.
    private static bool IsOfWord(char c) =>
        char.IsLetterOrDigit(c) || c == '_' || char.IsSurrogate(c) || CharUnicodeInfo.GetUnicodeCategory(c) == UnicodeCategory.NonSpacingMark;
}
