using System.Globalization;
using System.Xml;

namespace Twinsight.Engine;

/// <summary>A vector picture made only of paths with a plain fill, as all icons are.</summary>
/// <remarks>Reading one takes a fraction of a millisecond; a full SVG library needs a fifth of a second for its first picture.</remarks>
public sealed class FlatPicture : VectorPicture
{
    private static readonly SKPaint Plain = new() { IsAntialias = true };

    private readonly (SKPath Path, SKColor Color)[] _parts;

    private FlatPicture(Vector2 size, (SKPath, SKColor)[] parts, bool tintable) : base(size) => (_parts, IsTintable) = (parts, tintable);

    /// <summary>Whether the picture has no colour of its own and takes that of its tint.</summary>
    public bool IsTintable { get; }

    /// <summary>Reads an SVG file of filled paths. Throws when the file holds anything else.</summary>
    /// <param name="tintable">Whether to turn a picture of one colour white, so that its tint gives the exact colour.</param>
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
            else throw new InvalidDataException($"A flat picture may contain only paths, but this one has a '{xml.Name}'.");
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
        // Fade the picture as a whole, so that overlapping parts don't show through each other.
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
        throw new InvalidDataException($"The viewBox of a flat picture must be '0 0 width height', not '{viewBox}'.");
    }

    private static (SKPath, SKColor) ReadPath(string? outline, string? fill)
    {
        var path = outline == null ? null : SKPath.ParseSvgPathData(outline);
        if (path == null || !SKColor.TryParse(fill, out var color)) throw new InvalidDataException($"A path of a flat picture can't be read (fill '{fill}').");
        return (path, color);
    }
}
