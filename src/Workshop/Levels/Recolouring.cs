using System.Numerics;

namespace Twinsight.Workshop.Levels;

/// <summary>How much of another colour a thing is in the other picture: lighter or darker says little to a glance.</summary>
/// <param name="Whole">Of all of it together. What one part loses and another gets counts for nothing.</param>
/// <param name="Parts">Of each spot by itself.</param>
internal readonly record struct Recolouring(float Whole, float Parts)
{
    private static readonly Vector3 Weights = new(0.3f, 1, 1);

    /// <summary>From 0, when its parts only change their colours with each other, to 1, when all of them get the same new one.</summary>
    public float Share => Whole / Math.Max(1, Parts);

    public static Recolouring Of(SKBitmap with, SKBitmap without) => Of(Glimpse.Of(with), Glimpse.Of(without));

    public static Recolouring Of(Glimpse a, Glimpse b)
    {
        var whole = Vector3.Zero;
        float parts = 0;
        for (int i = 0; i < a.Pixels.Length; i++)
        {
            var change = (Sensation.Of(a.Pixels[i]) - Sensation.Of(b.Pixels[i])) * Weights;
            whole += change;
            parts += change.Length();
        }
        return new(whole.Length(), parts);
    }
}
