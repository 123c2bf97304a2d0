using System.Numerics;

namespace Twinsight.Workshop.Levels;

/// <summary>Converts colours to lightness and two colour axes in which equal distances look equal (Ottosson's Oklab, 2020).</summary>
internal static class Oklab
{
    private static readonly float[] Light = Enumerable.Range(0, 256).Select(v => ToLight(v / 255f)).ToArray();

    public static Vector3 FromColour(SKColor colour) => FromColour(LightOf(colour));

    /// <summary>Returns the amounts of red, green and blue light in a colour, from 0 to 1.</summary>
    public static Vector3 LightOf(SKColor colour) => new(Light[colour.Red], Light[colour.Green], Light[colour.Blue]);

    /// <param name="c">The amounts of red, green and blue light.</param>
    public static Vector3 FromColour(Vector3 c)
    {
        float l = MathF.Cbrt(0.4122215f * c.X + 0.5363325f * c.Y + 0.0514460f * c.Z);
        float m = MathF.Cbrt(0.2119035f * c.X + 0.6806995f * c.Y + 0.1073970f * c.Z);
        float s = MathF.Cbrt(0.0883025f * c.X + 0.2817188f * c.Y + 0.6299787f * c.Z);
        return new(0.2104543f * l + 0.7936178f * m - 0.0040720f * s, 1.9779985f * l - 2.4285922f * m + 0.4505937f * s,
            0.0259040f * l + 0.7827718f * m - 0.8086758f * s);
    }

    private static float ToLight(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);
}
