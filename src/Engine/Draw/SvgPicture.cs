using Svg.Skia;

namespace Twinsight.Engine;

/// <summary>A vector picture from any SVG file, with gradients, strokes and all.</summary>
public sealed class SvgPicture : VectorPicture, IDisposable
{
    private readonly SKSvg _svg;
    private readonly SKPicture _picture;

    private SvgPicture(SKSvg svg, SKPicture picture) : base(new Vector2(picture.CullRect.Width, picture.CullRect.Height)) =>
        (_svg, _picture) = (svg, picture);

    /// <summary>Reads an SVG file; what can't be read as one is an error.</summary>
    public static SvgPicture Read(Stream file)
    {
        var svg = new SKSvg();
        try
        {
            if (svg.Load(file) is { } picture) return new SvgPicture(svg, picture);
        }
        catch (System.Xml.XmlException e)
        {
            svg.Dispose();
            throw new InvalidDataException("This is no SVG picture that can be read.", e);
        }
        svg.Dispose();
        throw new InvalidDataException("This SVG file holds no picture.");
    }

    public void Dispose() => _svg.Dispose();

    protected override void Play(SKCanvas canvas, SKPaint paint)
    {
        if (_svg.Picture == null) return;
        // A paint costs a layer, so it is left out when it would change nothing.
        bool plain = paint.Color.Alpha == 255 && paint.ColorFilter == null;
        canvas.Translate(-_picture.CullRect.Left, -_picture.CullRect.Top);
        canvas.DrawPicture(_picture, plain ? null : paint);
    }
}
