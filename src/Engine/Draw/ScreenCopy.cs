namespace Twinsight.Engine;

/// <summary>Takes pictures of what the screen shows now; whoever takes one disposes it.</summary>
public static class ScreenCopy
{
    // A blur hides that its picture is small: one pixel for each third of the blur's width is enough.
    private const float SmallSigma = 3;

    /// <summary>The screen as it is, pixel by pixel.</summary>
    public static Texture Take()
    {
        using var record = Record(null);
        var size = new SKSizeI((int)record.CullRect.Width, (int)record.CullRect.Height);
        // A graphics card paints it when it is first drawn.
        if (Sampling.HasCard) return new Texture(SKImage.FromPicture(record, size));
        using var pixels = PixelStore.Make(new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
        using (var strips = new Strips(pixels)) strips.Paint(record, null);
        pixels.SetImmutable();
        return new Texture(SKImage.FromBitmap(pixels));
    }

    /// <summary>What was on the screen last, however much has changed since.</summary>
    public static Texture TakeLast() => App.Current.LastPicture?.Invoke() is { } last ? new Texture(last) : Take();

    /// <summary>A picture in which some parts of the screen are not seen.</summary>
    public static Texture Without(IEnumerable<Node> parts, Func<Texture> take)
    {
        List<Group> groups = [.. parts.Select(static part => part.Need<Group>())];
        var alphas = groups.ConvertAll(static group => group.Alpha);
        foreach (var group in groups) group.Alpha = 0;
        var taken = take();
        for (int i = 0; i < groups.Count; i++) groups[i].Alpha = alphas[i];
        return taken;
    }

    /// <summary>The screen out of focus, small and to be drawn over the whole screen. It is painted beside the game.</summary>
    /// <param name="sigma">How far the blur reaches, in pixels of the screen.</param>
    /// <param name="behind">Leaves out this node and all that lies in front of it.</param>
    public static Texture TakeBlurred(float sigma, Node? behind = null)
    {
        // Recorded first: the renderer places things by pixels of the screen.
        var record = Record(behind);
        float scale = Math.Min(1, SmallSigma / Math.Max(sigma, 0.1f));
        var (width, height) = (record.CullRect.Width, record.CullRect.Height);
        var info = new SKImageInfo(Math.Max(1, (int)(width * scale)), Math.Max(1, (int)(height * scale)));
        var blurred = Texture.MakeWhenDrawn(info.Width, info.Height, Paint);
        // What a graphics card has can't be painted elsewhere.
        if (Sampling.HasCard) blurred.Unpack();
        else App.Current.Workers.Run(blurred.Unpack);
        return blurred;

        SKImage Paint()
        {
            using var picture = PixelStore.Paint(info, canvas =>
            {
                canvas.Scale(info.Width / width, info.Height / height);
                canvas.DrawPicture(record);
            });
            record.Dispose();
            using var blur = SKImageFilter.CreateBlur(sigma * scale, sigma * scale, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Src };
            return PixelStore.Paint(info, canvas => canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default, paint));
        }
    }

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

    /// <summary>Writes down all that is drawn now, whatever becomes of the nodes and their pictures.</summary>
    private static SKPicture Record(Node? behind)
    {
        var app = App.Current;
        // What was opened in this very frame stands in its place too.
        app.Layout.Run();
        using var recorder = new SKPictureRecorder();
        app.Renderer.Draw(recorder.BeginRecording(new SKRect(0, 0, app.Screen.Size.X, app.Screen.Size.Y), useRTree: true), app, behind);
        return recorder.EndRecording();
    }
}
