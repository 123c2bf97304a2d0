using System.Numerics;

namespace Twinsight.Workshop.Levels;

/// <summary>How much of another colour a thing is in the other picture. Lighter or darker says little to a glance.</summary>
/// <param name="Whole">How far its mean colour has gone, times its pixels.</param>
/// <param name="New">How much of it has a colour that was nowhere on it before: 0 when its parts only exchange theirs, 1 when all of them get others.</param>
internal readonly record struct Recolouring(float Whole, float New)
{
    private const float Light = 0.3f;

    // Colours are compared along each of these: lightness, and four ways across the circle of hues.
    private static readonly Vector3[] Ways = [new(Light, 0, 0), new(0, 1, 0), new(0, 0, 1), new(0, 0.7f, 0.7f), new(0, 0.7f, -0.7f)];

    public static Recolouring Of(Glimpse a, Glimpse b)
    {
        Vector3[] before = [.. b.Pixels.Select(Sensation.Of)], after = [.. a.Pixels.Select(Sensation.Of)];
        var whole = Vector3.Zero;
        for (int i = 0; i < after.Length; i++) whole += after[i] - before[i];
        float inPlace = 0, anywhere = 0;
        foreach (var way in Ways)
        {
            float[] one = [.. before.Select(colour => Vector3.Dot(colour, way))], other = [.. after.Select(colour => Vector3.Dot(colour, way))];
            inPlace += Distance(one, other);
            Array.Sort(one);
            Array.Sort(other);
            anywhere += Distance(one, other);
        }
        return new((whole * new Vector3(Light, 1, 1)).Length(), anywhere / Math.Max(1, inPlace));
    }

    private static float Distance(float[] one, float[] other) => one.Zip(other, (a, b) => Math.Abs(a - b)).Sum();
}
