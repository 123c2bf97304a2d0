using System.Numerics;

namespace Twinsight.Workshop.Levels;

/// <summary>Measures how much a thing's colours differ between the pictures. Lightness counts little, because players hardly notice it at a glance.</summary>
/// <param name="Whole">The change of the average colour, multiplied by the number of pixels.</param>
/// <param name="New">The share of the thing with a colour that it didn't have before: 0 if its parts only exchange colours, 1 if all colours are new.</param>
internal readonly record struct Recolouring(float Whole, float New)
{
    private const float Light = 0.3f;

    // The directions in which colours are compared: lightness, and four directions across the colour circle.
    private static readonly Vector3[] ColourAxes = [new(Light, 0, 0), new(0, 1, 0), new(0, 0, 1), new(0, 0.7f, 0.7f), new(0, 0.7f, -0.7f)];

    public static Recolouring Of(DownscaledPicture a, DownscaledPicture b)
    {
        Vector3[] before = [.. b.Pixels.Select(Oklab.FromColour)], after = [.. a.Pixels.Select(Oklab.FromColour)];
        var whole = Vector3.Zero;
        for (int i = 0; i < after.Length; i++) whole += after[i] - before[i];
        float inPlace = 0, anywhere = 0;
        foreach (var way in ColourAxes)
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
