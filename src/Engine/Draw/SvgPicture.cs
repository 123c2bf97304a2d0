using Svg.Skia;

namespace Twinsight.Engine;

/// <summary>A vector picture from any SVG file, including gradients and strokes.</summary>
public sealed class SvgPicture : VectorPicture, IDisposable
{
    private readonly SKPicture _picture;
    private bool _isGone;

    private SvgPicture(SKPicture picture) : base(new Vector2(picture.CullRect.Width, picture.CullRect.Height)) => _picture = picture;

    /// <summary>Reads an SVG file. Throws when it can't be read.</summary>
    public static SvgPicture Read(Stream file)
    {
        using var svg = new SKSvg();
        try
        {
            return new SvgPicture(CopyPicture(svg.Load(file)) ?? throw new InvalidDataException("This SVG file contains no picture."));
        }
        catch (System.Xml.XmlException e)
        {
            throw new InvalidDataException("The SVG picture can't be parsed.", e);
        }
    }

    /// <summary>Copies a picture out of the SVG reader, so that the reader and its data can be freed.</summary>
    public static SKPicture? CopyPicture(SKPicture? read)
    {
        if (read == null) return null;
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(read.CullRect).DrawPicture(read);
        return recorder.EndRecording();
    }

    public void Dispose()
    {
        _isGone = true;
        _picture.Dispose();
    }

    protected override void Play(SKCanvas canvas, SKPaint paint)
    {
        if (_isGone) return;
        // Drawing with a paint needs an extra layer, so leave it out when it would change nothing.
        bool plain = paint.Color.Alpha == 255 && paint.ColorFilter == null;
        canvas.Translate(-_picture.CullRect.Left, -_picture.CullRect.Top);
        canvas.DrawPicture(_picture, plain ? null : paint);
    }
}
