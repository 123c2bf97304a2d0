namespace Twinsight.Engine;

/// <summary>The width and colour of a line; a width of 0 draws none.</summary>
public readonly record struct Line(float Width, SKColor Color);
