namespace Twinsight.Engine;

/// <summary>Chooses how a picture's pixels become those of the screen: as sharp as can be had for nothing.</summary>
internal static class Sampling
{
    // Without a graphics card the better ways take three times as long with OpenGL, and up to fifty times in plain memory.
    public static readonly SKSamplingOptions Quick = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    private static readonly SKSamplingOptions Shrunk = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    private static readonly SKSamplingOptions Sharp = new(SKCubicResampler.CatmullRom);

    /// <summary>Whether the window is drawn by a graphics card.</summary>
    public static bool HasCard { get; set; }

    public static SKSamplingOptions For(SKCanvas canvas, in SKRect from, in SKRect to)
    {
        if (!HasCard || canvas.Context == null) return Quick;
        var m = canvas.TotalMatrix;
        float scale = MathF.Sqrt(MathF.Abs(m.ScaleX * m.ScaleY - m.SkewX * m.SkewY)) * to.Width / from.Width;
        // What is enlarged more than that is out of focus anyway.
        return scale is > 0.75f and < 3 ? Sharp : Shrunk;
    }
}
