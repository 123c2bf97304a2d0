namespace Twinsight.Engine;

/// <summary>Chooses how pictures are scaled: in the best quality that costs no noticeable time.</summary>
internal static class Sampling
{
    // Without a graphics card, better quality takes three times as long with OpenGL and up to fifty times in plain memory.
    public static readonly SKSamplingOptions Quick = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    private static readonly SKSamplingOptions Shrunk = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    private static readonly SKSamplingOptions Sharp = new(SKCubicResampler.CatmullRom);

    /// <summary>Whether a graphics card draws the window.</summary>
    public static bool HasGraphicsCard { get; set; }

    public static SKSamplingOptions For(SKCanvas canvas, in SKRect from, in SKRect to)
    {
        if (!HasGraphicsCard || canvas.Context == null) return Quick;
        var m = canvas.TotalMatrix;
        float scale = MathF.Sqrt(MathF.Abs(m.ScaleX * m.ScaleY - m.SkewX * m.SkewY)) * to.Width / from.Width;
        // A picture that is enlarged even more is blurry anyway.
        return scale is > 0.75f and < 3 ? Sharp : Shrunk;
    }
}
