namespace Twinsight.Engine;

/// <summary>The font of a text and its spacing; sizes are in units of the interface.</summary>
/// <param name="Weight">400 is normal, 700 bold, 800 extra bold.</param>
/// <param name="LetterSpacing">Added between letters, in parts of the font size.</param>
/// <param name="LineHeight">From line to line, in parts of the font size; 0 for the font's own.</param>
/// <param name="HasLigatures">Whether letters such as those in "ff" may grow together.</param>
internal readonly record struct TextStyle(string Family, int Weight, float Size, float LetterSpacing, float LineHeight, bool HasLigatures = true);
