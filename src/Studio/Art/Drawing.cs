using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace Twinsight.Studio.Art;

/// <summary>A drawing in the colours of a scene, ready to be painted with its anchor at (0, 0).</summary>
public sealed partial class Drawing
{
    private readonly SKPicture _picture;

    /// <summary>The drawing's viewBox: the anchor is its (0, 0), and nothing may lie outside.</summary>
    public SKRect Box { get; }

    /// <param name="name">What an error message calls the drawing.</param>
    /// <param name="svg">The drawing's text after the scene's colours were put in.</param>
    public Drawing(string name, string svg)
    {
        float[] box = ViewBox().Match(svg).Groups[1].Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
            .Select(v => float.Parse(v, CultureInfo.InvariantCulture)).ToArray();
        if (box.Length != 4) throw new InvalidDataException($"{name} has no viewBox of four numbers");
        Box = SKRect.Create(box[0], box[1], box[2], box[3]);
        // The reader owns the picture, so it lives as long as the drawing does.
        _reader.FromSvg(svg);
        _picture = _reader.Picture ?? throw new InvalidDataException($"{name} is no drawing that can be read");
    }

    private readonly SKSvg _reader = new();

    public void Paint(SKCanvas canvas, SKPaint? paint = null)
    {
        canvas.Save();
        canvas.Translate(Box.Left, Box.Top);
        canvas.DrawPicture(_picture, paint);
        canvas.Restore();
    }

    [GeneratedRegex("viewBox=\"([^\"]+)\"")]
    private static partial Regex ViewBox();
}
