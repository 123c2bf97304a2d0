namespace Twinsight.Framework.UI.Elements;

/// <summary>Slowly rotating rays behind a prize. They fade out towards their ends.</summary>
public sealed class Rays : Graphic
{
    private const int Count = 17;

    // Different widths make the rays look hand-painted.
    private static readonly float[] Widths = [1.3f, 0.7f, 1.1f, 0.5f, 1.4f, 0.85f, 0.6f, 1.2f, 0.75f, 1.35f, 0.55f];

    // The radius of the gradient in pixels: one pixel for each level of transparency, so that no steps are visible.
    private const int Steps = 160;

    private const float DegreesPerSecond = -9;

    private static readonly ThemeColor Gold = new SKColor(0xFF, 0xC7, 0x6B);

    // Has the same effect as adding the lamp's colour to the dark background. Real additive blending takes ten times as long without a graphics card.
    private static readonly SKColor Light = new(0xFF, 0xC8, 0x98, 128);

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly SKPath _onLight = new();
    private readonly ScreenBackground? _background;
    private SKPath? _whole;
    private SKShader? _light;
    private float _radius;
    private SKImage? _end;
    private (SKPoint Middle, float Radius, Vector2 Screen) _endFor, _last;

    private Rays(ScreenBackground? background) => (_background, CatchesInput) = (background, false);

    protected override float Overhang => 0;

    /// <summary>Adds rays around the middle of the parent, behind everything that is added later. They are golden by default.</summary>
    /// <param name="background">The screen's background, if nothing else is behind the rays. This allows faster drawing.</param>
    public static Rays Put(Node parent, float radius = 560, ThemeColor? color = null, ScreenBackground? background = null) =>
        Put(parent, radius, background).WithColor(color ?? Gold);

    /// <summary>Sets the colour of the rays on a normal background.</summary>
    // On dark backgrounds, stronger rays would look like brown stripes.
    public Rays WithColor(ThemeColor color) => this.Themed(rays => rays.Color = Tones.Of(color).WithAlpha((byte)(Tones.IsDark ? 78 : 140)));

    /// <summary>Adds rays to the darkened screen behind a popup.</summary>
    public static Rays PutLight(Node parent, float radius = 660)
    {
        var rays = Put(parent, radius, background: null);
        rays.Color = Light;
        return rays;
    }

    private static Rays Put(Node parent, float radius, ScreenBackground? background)
    {
        var node = new Node("Rays", parent) { Size = new Vector2(radius * 2) };
        node.Add(new LayoutItem { Ignored = true });
        return node.Add(new Rays(background));
    }

    /// <summary>Returns the shape of the rays around (0, 0). The first ray points almost straight up.</summary>
    public static SKPath Outline(float radius)
    {
        using var path = new SKPathBuilder();
        for (int i = 0; i < Count; i++)
        {
            float half = MathF.PI / Count / 2 * Widths[i % Widths.Length];
            // Turn the rays a little: when they are not moving, a horizontal edge would look like a drawing error.
            float angle = MathF.Tau * i / Count - MathF.PI / 2 + MathF.PI / Count / 4;
            Vector2 one = new(MathF.Cos(angle - half), MathF.Sin(angle - half)), other = new(MathF.Cos(angle + half), MathF.Sin(angle + half));
            path.MoveTo(0, 0);
            path.LineTo(one.X * radius, one.Y * radius);
            path.LineTo(other.X * radius, other.Y * radius);
            path.Close();
        }
        return path.Detach();
    }

    protected override void OnUpdate() => Node.Rotation += DegreesPerSecond * App.Current.Clock.Delta * App.Current.Input.DecorationSpeed;

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (size.X / 2 != _radius || _whole == null) Build(size.X / 2);
        int whole = canvas.Save();
        if (_background != null) ClipTo(canvas, _background.Node);
        canvas.Translate(_radius, _radius);
        DrawAround(canvas, alpha);
        canvas.RestoreToCount(whole);
    }

    protected override void Changed()
    {
        ClearCache();
        base.Changed();
    }

    protected override void OnDisable() => ClearCache();

    protected override void OnDestroy()
    {
        ClearCache();
        _whole?.Dispose();
        _onLight.Dispose();
        _paint.Dispose();
    }

    /// <summary>Clips the drawing to the screen's background, because the rays must not cover the previous screen while this one slides in.</summary>
    private static void ClipTo(SKCanvas canvas, Node ground)
    {
        var place = canvas.TotalMatrix;
        var seen = ground.GetScreenArea();
        float height = App.Current.Screen.Size.Y;
        canvas.ResetMatrix();
        canvas.ClipRect(new SKRect(seen.Left, height - seen.Top, seen.Right, height - seen.Bottom));
        canvas.SetMatrix(place);
    }

    /// <summary>Draws the rays around the canvas's origin.</summary>
    private void DrawAround(SKCanvas canvas, float alpha)
    {
        if (_background != null && canvas.Context == null && FindEnd(_background, canvas.TotalMatrix) is { } end)
        {
            // Without a graphics card, a plain shape with a picture over its ends is faster.
            _paint.Color = GetShownColor(alpha);
            canvas.DrawPath(_whole, _paint);
            canvas.ResetMatrix();
            canvas.DrawImage(end, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
            return;
        }
        // Use a small picture of the gradient, because drawing a gradient takes five times
        // as long. The picture doesn't rotate with the rays, which also saves time.
        var place = canvas.TotalMatrix;
        var middle = place.MapPoint(0, 0);
        float pixel = RadiusOn(place) / Steps;
        canvas.ResetMatrix();
        canvas.Translate(middle.X - Steps * pixel, middle.Y - Steps * pixel);
        canvas.Scale(pixel);
        if (pixel <= 0 || !canvas.TotalMatrix.TryInvert(out var toLight)) return;
        _whole?.Transform(toLight.PreConcat(place), _onLight);
        (_paint.Shader, _paint.Color) = (_light ??= PaintLight(GetShownColor()), Fade(SKColors.White, alpha));
        canvas.DrawPath(_onLight, _paint);
        _paint.Shader = null;
    }

    private static SKShader PaintLight(SKColor color)
    {
        using var fading = SKShader.CreateRadialGradient(new(Steps, Steps), Steps, [color, color.WithAlpha(0)], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fading };
        using var picture = PixelPool.Paint(new SKImageInfo(2 * Steps, 2 * Steps), canvas => canvas.DrawPaint(paint));
        return picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Nearest));
    }

    private float RadiusOn(in SKMatrix place) => _radius * new Vector2(place.ScaleX, place.SkewY).Length();

    private void Build(float radius)
    {
        _whole?.Dispose();
        (_radius, _whole) = (radius, Outline(radius));
    }

    /// <summary>
    /// Returns a copy of the background that is more opaque towards the ends of the rays, to draw over them.
    /// Null until the copy is ready, and while the rays change their place or size.
    /// </summary>
    private SKImage? FindEnd(ScreenBackground background, in SKMatrix place)
    {
        var middle = place.MapPoint(0, 0);
        float radius = RadiusOn(place);
        var screen = App.Current.Screen.Size;
        var now = (new SKPoint(MathF.Round(middle.X), MathF.Round(middle.Y)), MathF.Round(radius), screen);
        bool isStill = now == _last;
        _last = now;
        if (now == _endFor) return _end;
        ClearEnd();
        if (isStill) _ = PaintEnd(background, now);
        return _end;
    }

    /// <summary>Creates the copy of the background on a background thread, because that takes as long as two frames.</summary>
    private async Task PaintEnd(ScreenBackground background, (SKPoint Middle, float Radius, Vector2 Screen) place)
    {
        _endFor = place;
        using var recorder = new SKPictureRecorder();
        var size = background.Node.Size;
        background.Paint(recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)), size);
        using var picture = recorder.EndRecording();
        var node = background.Node;
        var corner = node.ToScreen(new Vector2(node.Rect.Left, node.Rect.Top));
        // The window is mirrored in Arabic.
        var onScreen = SKMatrix.CreateScaleTranslation(node.ToWorld.M11, node.ToWorld.M22, corner.X, place.Screen.Y - corner.Y);
        try
        {
            var end = await App.Current.Workers.RunAsync(() => PaintEnd(picture, onScreen, place.Middle, place.Radius, place.Screen));
            if (IsDestroyed || place != _endFor) end.Dispose();
            else _end = end;
        }
        catch (Exception e)
        {
            Log.Error("The picture for the end of the rays could not be drawn; the slower way of drawing is used.", e);
        }
    }

    private static SKImage PaintEnd(SKPicture ground, SKMatrix place, SKPoint middle, float radius, Vector2 screen)
    {
        var info = new SKImageInfo((int)screen.X, (int)screen.Y);
        // The gradient is drawn at half size to save time, and then enlarged. Scale it to fill the
        // whole picture even if the screen's size is odd, or the rays would be missing at the edges.
        var half = info.WithSize((info.Width + 1) / 2, (info.Height + 1) / 2);
        using var small = SKSurface.Create(half);
        small.Canvas.Scale(half.Width / screen.X, half.Height / screen.Y);
        using (var far = SKShader.CreateRadialGradient(middle, radius, [SKColors.Transparent, SKColors.White], null, SKShaderTileMode.Clamp))
        using (var fade = new SKPaint { Shader = far })
            small.Canvas.DrawRect(0, 0, screen.X, screen.Y, fade);
        using var seen = small.Snapshot();
        return PixelPool.Paint(info, canvas =>
        {
            canvas.DrawPicture(ground, place);
            using var fade = new SKPaint { BlendMode = SKBlendMode.DstIn };
            canvas.DrawImage(seen, new SKRect(0, 0, screen.X, screen.Y), new SKSamplingOptions(SKFilterMode.Linear), fade);
        });
    }

    private void ClearCache()
    {
        ClearEnd();
        _light?.Dispose();
        _light = null;
    }

    private void ClearEnd()
    {
        _end?.Dispose();
        (_end, _endFor) = (null, default);
    }
}
