namespace Twinsight.Engine;

/// <summary>Takes pictures of what the screen shows now; whoever takes one disposes it.</summary>
public static class ScreenCopy
{
    // A blur hides that its picture is small: one pixel for each third of the blur's width is enough.
    private const float SmallSigma = 3;

    /// <summary>The screen as it is, pixel by pixel.</summary>
    public static Texture Take() => Take(1, 0, null);

    /// <summary>The screen out of focus, small and to be drawn over the whole screen.</summary>
    /// <param name="sigma">How far the blur reaches, in pixels of the screen.</param>
    /// <param name="behind">Leaves out this node and all that lies in front of it.</param>
    public static Texture TakeBlurred(float sigma, Node? behind = null) => Take(Math.Min(1, SmallSigma / Math.Max(sigma, 0.1f)), sigma, behind);

    /// <summary>What a camera sees, whether somebody shows it or not.</summary>
    /// <param name="sees">The layers that are drawn.</param>
    public static Texture Take(Camera camera, Vector2 pixels, uint sees)
    {
        var app = App.Current;
        uint usually = camera.Sees;
        app.Renderer.Gather(app.Root);
        camera.Sees = sees;
        var info = new SKImageInfo(Math.Max(1, (int)pixels.X), Math.Max(1, (int)pixels.Y));
        var picture = PixelStore.Paint(info, canvas => app.Renderer.Draw(canvas, camera, pixels));
        camera.Sees = usually;
        return new Texture(picture);
    }

    /// <summary>All that is drawn now, to be drawn again at any scale; whatever becomes of the nodes and their pictures.</summary>
    /// <param name="behind">Leaves out this node and all that lies in front of it.</param>
    public static SKPicture Record(Node? behind = null)
    {
        var app = App.Current;
        // What was opened in this very frame stands in its place too.
        app.Layout.Run();
        using var recorder = new SKPictureRecorder();
        app.Renderer.Draw(recorder.BeginRecording(new SKRect(0, 0, app.Screen.Size.X, app.Screen.Size.Y)), app, behind);
        return recorder.EndRecording();
    }

    /// <summary>What was on the screen last, however much has changed since; in memory that is there already.</summary>
    public static SKPicture RecordLast()
    {
        using var last = App.Current.LastPicture?.Invoke();
        if (last == null) return Record();
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(new SKRect(0, 0, last.Width, last.Height)).DrawImage(last, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
        return recorder.EndRecording();
    }

    private static Texture Take(float scale, float sigma, Node? behind)
    {
        var size = App.Current.Screen.Size;
        // Recorded first: the renderer places things by pixels of the screen.
        using var record = Record(behind);
        return Paint(record, size, scale, sigma);
    }

    private static Texture Paint(SKPicture record, Vector2 size, float scale, float sigma)
    {
        var info = new SKImageInfo(Math.Max(1, (int)(size.X * scale)), Math.Max(1, (int)(size.Y * scale)), SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(info.Width / size.X, info.Height / size.Y);
        surface.Canvas.DrawPicture(record);
        var picture = surface.Snapshot();
        if (sigma <= 0) return new Texture(picture);

        using (picture)
        using (var blur = SKImageFilter.CreateBlur(sigma * scale, sigma * scale, SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Src })
        {
            surface.Canvas.ResetMatrix();
            surface.Canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default, paint);
            return new Texture(surface.Snapshot());
        }
    }
}
