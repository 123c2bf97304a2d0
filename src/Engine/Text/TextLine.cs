namespace Twinsight.Engine;

/// <summary>A line as a text field breaks it: which characters of the text are on it, and its size.</summary>
/// <param name="First">Index in the text as it was given, tags included.</param>
/// <param name="Count">Without the line feed at its end.</param>
public readonly record struct TextLine(int First, int Count, float Width, float Height);
