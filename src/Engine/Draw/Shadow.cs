namespace Twinsight.Engine;

/// <summary>A soft shadow: its offset to the right and down, the width of its blurred edge, its colour, and how much larger it is than the shape.</summary>
public readonly record struct Shadow(float X, float Y, float Blur, SKColor Color, float Spread = 0);
