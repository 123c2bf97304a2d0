using System.Globalization;
using System.Text.RegularExpressions;
using Svg.Skia;
using Twinsight.Engine;

namespace Twinsight.Workshop.Levels;

/// <summary>A drawing with the colours of a scene, ready to be painted with its anchor at (0, 0).</summary>
public sealed partial class Drawing : IDisposable
{
    private readonly SKPicture _picture;

    /// <param name="svg">The drawing's text with the scene's colours already inserted.</param>
    /// <param name="border">The number of pixels to show around the viewBox, to check that nothing is drawn there.</param>
    public Drawing(string svg, int border = 0)
    {
        Box = SKRect.Inflate(FindBox(svg), border, border);
        if (border > 0) svg = ViewBox().Replace(svg, FormattableString.Invariant($"viewBox=\"{Box.Left} {Box.Top} {Box.Width} {Box.Height}\""), 1);
        using var reader = new SKSvg();
        _picture = SvgPicture.CopyPicture(reader.FromSvg(svg)) ?? throw new InvalidDataException("the drawing can't be read");
    }

    /// <summary>The drawing's viewBox. Its (0, 0) is the anchor, and nothing may lie outside it.</summary>
    public SKRect Box { get; }

    /// <summary>Reads the viewBox from a drawing's text.</summary>
    public static SKRect FindBox(string svg)
    {
        string[] box = ViewBox().Match(svg).Groups[1].Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        if (box.Length != 4) throw new InvalidDataException("the drawing has no viewBox of four numbers");
        float[] n = box.Select(v => float.Parse(v, CultureInfo.InvariantCulture)).ToArray();
        return SKRect.Create(n[0], n[1], n[2], n[3]);
    }

    public void Paint(SKCanvas canvas, SKPaint? paint = null)
    {
        canvas.Save();
        canvas.Translate(Box.Left, Box.Top);
        canvas.DrawPicture(_picture, paint);
        canvas.Restore();
    }

    public void Dispose() => _picture.Dispose();

    [GeneratedRegex("viewBox=\"([^\"]+)\"")]
    private static partial Regex ViewBox();
}
