namespace Twinsight.Engine;

/// <summary>The width and colour of a line; without a width there is none.</summary>
public readonly record struct Line(float Width, SKColor Color);
