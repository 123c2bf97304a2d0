namespace Twinsight.Engine;

/// <summary>The font and spacing of a text. Sizes are in units of the interface.</summary>
/// <param name="Weight">The font weight: 400 is normal, 700 bold, 800 extra bold.</param>
/// <param name="LetterSpacing">The extra space between letters, as a part of the font size.</param>
/// <param name="LineHeight">The distance between lines, as a part of the font size; 0 for the font's own.</param>
/// <param name="HasLigatures">Whether letters such as those in "ff" may be joined.</param>
internal readonly record struct TextStyle(string Family, int Weight, float Size, float LetterSpacing, float LineHeight, bool HasLigatures = true);
