namespace Twinsight.Engine;

/// <summary>A soft shadow: how far to the right and down, how wide its edge, which colour.</summary>
public readonly record struct Shadow(float X, float Y, float Blur, SKColor Color, float Spread = 0);
