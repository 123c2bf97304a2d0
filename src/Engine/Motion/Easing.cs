/*
 * Turns the even run of time into speeding up, slowing down, swinging or bouncing, as functions
 * that a tween applies to each part of a run. Most curves are written only in their In form, and
 * Out and InOut build the other two from it. The fields are filled from top to bottom, and these
 * helpers keep the function they are given, so each In field must stand above the fields made from
 * it. Tween asks only for parts strictly between 0 and 1, but results may leave that range, as
 * with the back and elastic curves.
 */
namespace Twinsight.Engine;

/// <summary>Easing functions for tweens. Each converts the part of the time that has passed (0 to 1) to the part of the change.</summary>
public static class Easing
{
    /// <summary>The default overshoot of the back easings, equal to a tenth of the distance.</summary>
    public const float Overshoot = 1.70158f;

    public static readonly Func<float, float> Linear = static t => t;

    public static readonly Func<float, float> InSine = static t => 1 - MathF.Cos(t * MathF.PI / 2);
    public static readonly Func<float, float> OutSine = Out(InSine);
    public static readonly Func<float, float> InOutSine = InOut(InSine);

    public static readonly Func<float, float> InQuad = static t => t * t;
    /// <summary>
    /// The same as Out(InQuad), multiplied out: 1 - (1 - t)² = t * (2 - t).
    /// </summary>
    public static readonly Func<float, float> OutQuad = static t => t * (2 - t);
    public static readonly Func<float, float> InOutQuad = InOut(InQuad);

    public static readonly Func<float, float> InCubic = static t => t * t * t;
    public static readonly Func<float, float> OutCubic = Out(InCubic);
    public static readonly Func<float, float> InOutCubic = InOut(InCubic);

    public static readonly Func<float, float> InQuart = static t => t * t * t * t;
    public static readonly Func<float, float> OutQuart = Out(InQuart);
    public static readonly Func<float, float> InOutQuart = InOut(InQuart);

    public static readonly Func<float, float> InQuint = static t => t * t * t * t * t;
    public static readonly Func<float, float> OutQuint = Out(InQuint);
    public static readonly Func<float, float> InOutQuint = InOut(InQuint);

    /// <summary>
    /// The power alone would give about 0.001 at 0, so the start is set apart.
    /// </summary>
    public static readonly Func<float, float> InExpo = static t => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static readonly Func<float, float> OutExpo = Out(InExpo);
    public static readonly Func<float, float> InOutExpo = InOut(InExpo);

    /// <summary>
    /// Max keeps a t slightly beyond 1 from giving the root of a negative number, which is NaN.
    /// </summary>
    public static readonly Func<float, float> InCirc = static t => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t));
    public static readonly Func<float, float> OutCirc = Out(InCirc);
    public static readonly Func<float, float> InOutCirc = InOut(InCirc);

    public static readonly Func<float, float> InBack = InBackBy(Overshoot);
    public static readonly Func<float, float> OutBack = OutBackBy(Overshoot);
    public static readonly Func<float, float> InOutBack = InOutBackBy(Overshoot);

    /// <summary>
    /// The shift of 1.075 is 1 plus a quarter of the period 0.3, so the sine is -1 at the end and
    /// the curve arrives at 1.
    /// </summary>
    public static readonly Func<float, float> InElastic = static t =>
        t is <= 0 or >= 1 ? t : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f);
    public static readonly Func<float, float> OutElastic = Out(InElastic);
    public static readonly Func<float, float> InOutElastic = InOut(InElastic);

    public static readonly Func<float, float> OutBounce = Bounce;
    public static readonly Func<float, float> InBounce = Out(Bounce);
    public static readonly Func<float, float> InOutBounce = InOut(InBounce);

    /// <summary>
    /// Dips below 0 first; with the default overshoot the lowest value is about -0.1, near t =
    /// 0.42.
    /// </summary>
    public static Func<float, float> InBackBy(float overshoot) => t => t * t * ((overshoot + 1) * t - overshoot);

    public static Func<float, float> OutBackBy(float overshoot) => Out(InBackBy(overshoot));

    // Each half covers only half of the distance, so the same visible overshoot needs a larger number.
    public static Func<float, float> InOutBackBy(float overshoot) => InOut(InBackBy(overshoot * 1.525f));

    /// <summary>Returns a cubic Bézier curve from (0, 0) to (1, 1) with two control points, like cubic-bezier() in CSS.</summary>
    public static Func<float, float> Curve(float x1, float y1, float x2, float y2)
    {
        // The y values are free, so a curve can overshoot.
        if (x1 is < 0 or > 1 || x2 is < 0 or > 1)
            throw new ArgumentException($"The curve ({x1}, {y1}), ({x2}, {y2}) would go backwards in time: both x values must be between 0 and 1.");
        return t =>
        {
            // x always grows along the curve, so a binary search finds the point for a time.
            float low = 0, high = 1, s = t;
            // The first try is s = t; after it each pass halves the gap, which ends below a
            // millionth.
            for (int i = 0; i < 22; i++)
            {
                if (Bezier(x1, x2, s) < t) low = s;
                else high = s;
                s = (low + high) / 2;
            }
            return Bezier(y1, y2, s);
        };
    }

    /// <summary>
    /// One coordinate of the curve, with the end points 0 and 1 already multiplied in.
    /// </summary>
    private static float Bezier(float a, float b, float s) => ((1 + 3 * a - 3 * b) * s + 3 * b - 6 * a) * s * s + 3 * a * s;

    /// <summary>
    /// Turns the curve half around: InQuad at 0.25 becomes 1 - 0.75² = 0.4375. Applied twice, it
    /// gives the first curve again.
    /// </summary>
    private static Func<float, float> Out(Func<float, float> ease) => t => 1 - ease(1 - t);

    /// <summary>
    /// With InQuad, 0.25 gives 0.125 and 0.75 gives 0.875; the halves meet at 0.5 because ease(1)
    /// is 1.
    /// </summary>
    private static Func<float, float> InOut(Func<float, float> ease) =>
        t => t < 0.5f ? ease(t * 2) / 2 : 1 - ease(2 - t * 2) / 2;

    private static float Bounce(float t)
    {
        // The strength is the width squared, so the first parabola reaches exactly 1 at t = 1 /
        // width.
        const float strength = 7.5625f, width = 2.75f;
        if (t < 1 / width) return strength * t * t;
        (float middle, float floor) = t < 2 / width ? (1.5f, 0.75f) : t < 2.5f / width ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        // Measures from the lowest point of the arc: t = 0.5 lies about 0.045 before 1.5 / 2.75,
        // which gives 0.016 + 0.75 = 0.766.
        t -= middle / width;
        return strength * t * t + floor;
    }
}
