namespace Twinsight.Framework.UI.Look;

/// <summary>A ground of another colour: both ends of the gradient, and the two waves.</summary>
public sealed record GroundColors(SKColor Top, SKColor Bottom, SKColor FarHill, SKColor NearHill)
{
    public static readonly GroundColors Tournament = new(new(0xFF, 0xF1, 0xEE), new(0xFF, 0xD0, 0xD6), new(0xFF, 0xBB, 0xC6, 140), new(0xFF, 0xA8, 0xB8, 128));
}
