using System.Globalization;
using System.Xml;

namespace Twinsight.Engine;

/// <summary>A vector picture that consists of plainly filled paths, as all icons do.</summary>
/// <remarks>Reading one takes a fraction of a millisecond; a whole SVG reader would need a fifth of a second for its first picture.</remarks>
public sealed class FlatPicture : VectorPicture
{
    private static readonly SKPaint Plain = new() { IsAntialias = true };

    private readonly (SKPath Path, SKColor Color)[] _parts;

    private FlatPicture(Vector2 size, (SKPath, SKColor)[] parts, bool tintable) : base(size) => (_parts, IsTintable) = (parts, tintable);

    /// <summary>Whether it has no colour of its own.</summary>
    public bool IsTintable { get; }

    /// <summary>Reads an SVG file of filled paths; anything else in it is an error.</summary>
    /// <param name="tintable">A picture of one colour becomes white, so that it takes exactly the colour of its tint.</param>
    public static FlatPicture Read(Stream svg, bool tintable = false)
    {
        var size = Vector2.Zero;
        var parts = new List<(SKPath, SKColor)>();
        using var xml = XmlReader.Create(svg);
        while (xml.Read())
        {
            if (xml.NodeType != XmlNodeType.Element) continue;
            if (xml.Name == "svg") size = ReadSize(xml.GetAttribute("viewBox"));
            else if (xml.Name == "path") parts.Add(ReadPath(xml.GetAttribute("d"), xml.GetAttribute("fill")));
            else throw new InvalidDataException($"A flat picture holds nothing but paths, and this has a '{xml.Name}'.");
        }
        tintable &= parts.TrueForAll(p => p.Item2 == parts[0].Item2);
        if (tintable) parts = parts.ConvertAll(p => (p.Item1, SKColors.White));
        return new FlatPicture(size, [.. parts], tintable);
    }

    protected override void Play(SKCanvas canvas, SKPaint paint)
    {
        var given = paint.Color;
        if (given.Alpha == 255 || _parts.Length == 1)
        {
            foreach (var (path, color) in _parts)
            {
                paint.Color = color.WithAlpha((byte)(color.Alpha * given.Alpha / 255));
                canvas.DrawPath(path, paint);
            }
            paint.Color = given;
            return;
        }
        // Faded as a whole: one part must not show through the next.
        canvas.SaveLayer(new SKRect(0, 0, Size.X, Size.Y), paint);
        foreach (var (path, color) in _parts)
        {
            Plain.Color = color;
            canvas.DrawPath(path, Plain);
        }
        canvas.Restore();
    }

    private static Vector2 ReadSize(string? viewBox)
    {
        var numbers = (viewBox ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (numbers is ["0", "0", var width, var height]
            && float.TryParse(width, CultureInfo.InvariantCulture, out float x) && float.TryParse(height, CultureInfo.InvariantCulture, out float y))
            return new Vector2(x, y);
        throw new InvalidDataException($"A flat picture's viewBox is '0 0 width height', and this one is '{viewBox}'.");
    }

    private static (SKPath, SKColor) ReadPath(string? outline, string? fill)
    {
        var path = outline == null ? null : SKPath.ParseSvgPathData(outline);
        if (path == null || !SKColor.TryParse(fill, out var color)) throw new InvalidDataException($"A path of a flat picture can't be read (fill '{fill}').");
        return (path, color);
    }
}
