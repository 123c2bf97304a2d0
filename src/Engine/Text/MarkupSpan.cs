namespace Twinsight.Engine;

/// <summary>A stretch of shown characters that look alike.</summary>
/// <param name="Size">A font size of its own, 0 for the text's.</param>
/// <param name="Factor">What that size is multiplied with.</param>
internal readonly record struct MarkupSpan(int Start, int Length, SKColor? Color, float Size, float Factor, string? Link);
