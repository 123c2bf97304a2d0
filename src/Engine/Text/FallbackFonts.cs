using Topten.RichTextKit;

namespace Twinsight.Engine;

/// <summary>Finds a font for characters that the chosen font lacks: first among the added fonts, then among those of the system.</summary>
/// <remarks>The results are cached, because a query to the system takes a millisecond.</remarks>
internal sealed class FallbackFonts : ICharacterMatcher
{
    private static readonly Dictionary<(int Character, int Weight), SKTypeface?> Cache = [];

    public static void ClearCache() => Cache.Clear();

    public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character)
    {
        if (Cache.TryGetValue((character, weight), out var typeface)) return typeface;
        typeface = Fonts.FindWithCharacter(character, weight) ?? SKFontManager.Default.MatchCharacter(null, weight, width, slant, bcp47, character);
        return Cache[(character, weight)] = typeface;
    }
}
