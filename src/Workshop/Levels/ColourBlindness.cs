using System.Numerics;

namespace Twinsight.Workshop.Levels;

/// <summary>Shows pictures as colour-blind players see them, and finds differences that they can't see.</summary>
public sealed class ColourBlindness
{
    /// <summary>The common forms of colour-blindness: without the cones for red, for green, or for blue.</summary>
    public static readonly IReadOnlyList<ColourBlindness> All =
    [
        // The matrices for red, green and blue (Machado, Oliveira and Fernandes, 2009).
        new("protanopia", new(0.152286f, 1.052583f, -0.204868f), new(0.114503f, 0.786281f, 0.099216f), new(-0.003882f, -0.048116f, 1.051998f)),
        new("deuteranopia", new(0.367322f, 0.860646f, -0.227968f), new(0.280085f, 0.672501f, 0.047413f), new(-0.011820f, 0.042940f, 0.968881f)),
        new("tritanopia", new(1.255528f, -0.076749f, -0.178779f), new(-0.078411f, 0.930809f, 0.147602f), new(0.004733f, 0.691367f, 0.303900f)),
    ];

    // The lowest contrast at which players notice that two colours are different.
    private const double Faintest = 7;

    private readonly Vector3 _red, _green, _blue;

    public string Name { get; }

    private ColourBlindness(string name, Vector3 red, Vector3 green, Vector3 blue) => (Name, _red, _green, _blue) = (name, red, green, blue);

    /// <summary>Returns the form of colour-blindness for which the difference between two paintings of an area disappears; null if there is none.</summary>
    public static ColourBlindness? FindBlindTo(SKBitmap with, SKBitmap without)
    {
        var (worst, contrast) = All.Select(blindness => (blindness, blindness.Contrast(with, without))).MinBy(e => e.Item2);
        return contrast < Faintest ? worst : null;
    }

    /// <summary>Returns the contrast that colour-blind players see where a picture changes: 0 is no difference, 100 is black against white.</summary>
    public double Contrast(SKBitmap with, SKBitmap without)
    {
        double sum = 0;
        int changed = 0;
        SKColor[] a = with.Pixels, b = without.Pixels;
        for (int i = 0; i < a.Length; i++)
        {
            if (!DifferenceSprite.IsVisible(a[i].Blue - b[i].Blue, a[i].Green - b[i].Green, a[i].Red - b[i].Red)) continue;
            changed++;
            sum += Vector3.DistanceSquared(Oklab.FromColour(Mix(a[i])), Oklab.FromColour(Mix(b[i])));
        }
        // Squares make a few strong edges count more than a wide faint shadow.
        return changed == 0 ? 0 : 100 * Math.Sqrt(sum / changed);
    }

    /// <summary>Returns the contrast that colour-blind players see between two colours, from 0 to 100.</summary>
    public double Contrast(SKColor one, SKColor other) => 100 * Vector3.Distance(Oklab.FromColour(Mix(one)), Oklab.FromColour(Mix(other)));

    /// <summary>Returns a copy of a picture as colour-blind players see it.</summary>
    public SKBitmap Simulate(SKBitmap picture)
    {
        static byte Channel(float light) => (byte)(255 * (light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f) + 0.5f);
        var seen = picture.Copy();
        seen.Pixels = Array.ConvertAll(picture.Pixels, colour =>
        {
            var mixed = Mix(colour);
            return new SKColor(Channel(mixed.X), Channel(mixed.Y), Channel(mixed.Z), colour.Alpha);
        });
        return seen;
    }

    private Vector3 Mix(SKColor colour)
    {
        var light = Oklab.LightOf(colour);
        return Vector3.Clamp(new(Vector3.Dot(_red, light), Vector3.Dot(_green, light), Vector3.Dot(_blue, light)), Vector3.Zero, Vector3.One);
    }
}
