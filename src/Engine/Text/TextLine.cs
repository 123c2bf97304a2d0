namespace Twinsight.Engine;

/// <summary>A line of a laid out text: its range of characters and its size.</summary>
/// <param name="First">The index in the original text, including tags.</param>
/// <param name="Count">The number of characters, without the line feed at the end.</param>
public readonly record struct TextLine(int First, int Count, float Width, float Height);
