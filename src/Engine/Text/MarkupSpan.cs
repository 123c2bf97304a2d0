namespace Twinsight.Engine;

/// <summary>A range of visible characters with the same style.</summary>
/// <param name="Size">The font size from a tag; 0 for that of the text.</param>
/// <param name="Factor">The factor for the font size.</param>
internal readonly record struct MarkupSpan(int Start, int Length, SKColor? Color, float Size, float Factor, string? Link);
