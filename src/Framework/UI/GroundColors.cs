/*
 * Holds two palettes as alpha, red, green and blue: the gradient's colours are opaque, the lens
 * and hills translucent, so that it shines through.
 */
using SkiaSharp;

namespace Twinsight.Framework.UI;

/// <summary>The colours of the ground behind a screen.</summary>
public sealed record GroundColors(SKColor Top, SKColor Bottom, SKColor Lens, SKColor FarHill, SKColor NearHill)
{
    public static readonly GroundColors Light = new(new(0xFFFFF5E6), new(0xFFFFDFC8), new(0x5CFFFFFF), new(0x8CFFCFAE), new(0x80FFBF97));
    public static readonly GroundColors Dark = new(new(0xFF2A1D49), new(0xFF1B1232), new(0x1A7A5CC0), new(0x8C35265C), new(0x803E2D6A));
}
