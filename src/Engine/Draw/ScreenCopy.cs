namespace Twinsight.Engine;

/// <summary>Takes pictures of the screen. The caller disposes them.</summary>
public static class ScreenCopy
{
    // The blur (sigma) in pixels of the small picture. The picture is shrunk until its blur is this small, which makes no visible difference.
    private const float SmallSigma = 3;

    /// <summary>Takes a picture of the current screen, pixel by pixel.</summary>
    public static Texture Take()
    {
        using var record = Record(null);
        var size = new SKSizeI((int)record.CullRect.Width, (int)record.CullRect.Height);
        // With a graphics card, the recording is painted when the texture is first drawn.
        if (Sampling.HasGraphicsCard) return new Texture(SKImage.FromPicture(record, size));
        using var pixels = PixelPool.CreateBitmap(new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
        using (var strips = new StripPainter(pixels)) strips.Paint(record, null);
        pixels.SetImmutable();
        return new Texture(SKImage.FromBitmap(pixels));
    }

    /// <summary>Returns the last picture that was on the screen, without any changes made since; takes a new one when it no longer exists.</summary>
    public static Texture TakeLast() => App.Current.LastPicture?.Invoke() is { } last ? new Texture(last) : Take();

    /// <summary>Takes a picture in which some nodes are hidden.</summary>
    public static Texture TakeWithout(IEnumerable<Node> parts, Func<Texture> take)
    {
        List<Group> groups = [.. parts.Select(static part => part.GetOrAdd<Group>())];
        var alphas = groups.ConvertAll(static group => group.Alpha);
        foreach (var group in groups) group.Alpha = 0;
        var taken = take();
        for (int i = 0; i < groups.Count; i++) groups[i].Alpha = alphas[i];
        return taken;
    }

    /// <summary>Takes a small, blurred picture of the screen, to be drawn over the whole screen. Without a graphics card, another thread paints it.</summary>
    /// <param name="sigma">The blur's strength (sigma) in pixels of the screen.</param>
    /// <param name="behind">Leaves out this node and everything in front of it; null draws everything.</param>
    public static Texture TakeBlurred(float sigma, Node? behind = null)
    {
        // Record in full size first, because the renderer works in pixels of the screen.
        var record = Record(behind);
        float scale = Math.Min(1, SmallSigma / Math.Max(sigma, 0.1f));
        var (width, height) = (record.CullRect.Width, record.CullRect.Height);
        var info = new SKImageInfo(Math.Max(1, (int)(width * scale)), Math.Max(1, (int)(height * scale)));
        var blurred = Texture.CreateWhenDrawn(info.Width, info.Height, Paint);
        // Pictures on the graphics card can only be painted on this thread.
        if (Sampling.HasGraphicsCard) blurred.Unpack();
        else App.Current.Workers.Run(blurred.Unpack);
        return blurred;

        SKImage Paint()
        {
            using var picture = PixelPool.Paint(info, canvas =>
            {
                canvas.Scale(info.Width / width, info.Height / height);
                canvas.DrawPicture(record);
            });
            record.Dispose();
            using var blur = SKImageFilter.CreateBlur(sigma * scale, sigma * scale, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Src };
            return PixelPool.Paint(info, canvas => canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default, paint));
        }
    }

    /// <summary>Takes a picture of what a camera sees, even if the camera isn't shown on the screen.</summary>
    /// <param name="sees">The layers to draw, as bits.</param>
    public static Texture Take(Camera camera, Vector2 pixels, uint sees)
    {
        var app = App.Current;
        uint usually = camera.VisibleLayers;
        app.Renderer.Gather(app.Root);
        camera.VisibleLayers = sees;
        var info = new SKImageInfo(Math.Max(1, (int)pixels.X), Math.Max(1, (int)pixels.Y));
        var picture = PixelPool.Paint(info, canvas => app.Renderer.Draw(canvas, camera, pixels));
        camera.VisibleLayers = usually;
        return new Texture(picture);
    }

    /// <summary>Records the current screen. The recording stays valid when nodes and their pictures are destroyed.</summary>
    private static SKPicture Record(Node? behind)
    {
        var app = App.Current;
        // Nodes that were added in this frame don't have their final place yet.
        app.Layout.Run();
        using var recorder = new SKPictureRecorder();
        app.Renderer.Draw(recorder.BeginRecording(new SKRect(0, 0, app.Screen.Size.X, app.Screen.Size.Y), useRTree: true), app, behind);
        return recorder.EndRecording();
    }
}
