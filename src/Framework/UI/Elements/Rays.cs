namespace Twinsight.Framework.UI.Elements;

/// <summary>Rays that turn slowly behind something that was won; they fade out towards their ends.</summary>
public sealed class Rays : Graphic
{
    private const int Count = 17;

    // Painted by hand no two beside each other are alike.
    private static readonly float[] Widths = [1.3f, 0.7f, 1.1f, 0.5f, 1.4f, 0.85f, 0.6f, 1.2f, 0.75f, 1.35f, 0.55f];

    // From the middle of their light to its edge, in pixels: one for each degree to which it shines through. So no step between them can be seen.
    private const int Steps = 160;

    private const float DegreesPerSecond = -9;

    private static readonly ThemeColor Gold = new SKColor(0xFF, 0xC7, 0x6B);

    // What the lamp's colour makes of dusk when it is added to it. To add it in truth takes ten times as long where no graphics card helps.
    private static readonly SKColor Light = new(0xFF, 0xC8, 0x98, 128);

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly SKPath _onLight = new();
    private readonly Ground? _ground;
    private SKPath? _whole;
    private SKShader? _light;
    private float _radius;
    private SKImage? _end;
    private (SKPoint Middle, float Radius, Vector2 Screen) _endFor, _last;

    private Rays(Ground? ground) => (_ground, CatchesInput) = (ground, false);

    protected override float Overhang => 0;

    /// <summary>Puts rays around the middle of the parent, behind what is added later; golden ones if no colour is named.</summary>
    /// <param name="ground">Of the screen, where nothing else lies below them: so they are drawn sooner.</param>
    public static Rays Put(Node parent, float radius = 560, ThemeColor? color = null, Ground? ground = null) =>
        Put(parent, radius, ground).Dye(color ?? Gold);

    /// <summary>Gives rays on a bright ground another colour.</summary>
    // On a dark ground the same light would be brown stripes.
    public Rays Dye(ThemeColor color) => this.Themed(rays => rays.Color = Tones.Of(color).WithAlpha((byte)(Tones.IsDark ? 78 : 140)));

    /// <summary>Puts rays into the dusk around a popup, which they make brighter.</summary>
    public static Rays PutLight(Node parent, float radius = 660)
    {
        var rays = Put(parent, radius, ground: null);
        rays.Color = Light;
        return rays;
    }

    private static Rays Put(Node parent, float radius, Ground? ground)
    {
        var node = new Node("Rays", parent) { Size = new Vector2(radius * 2) };
        node.Add(new LayoutItem { Ignored = true });
        return node.Add(new Rays(ground));
    }

    /// <summary>Their shape around (0, 0); the first one points nearly up.</summary>
    public static SKPath Outline(float radius)
    {
        using var path = new SKPathBuilder();
        for (int i = 0; i < Count; i++)
        {
            float half = MathF.PI / Count / 2 * Widths[i % Widths.Length];
            // An edge that lies level while they stand still looks like a torn picture.
            float angle = MathF.Tau * i / Count - MathF.PI / 2 + MathF.PI / Count / 4;
            Vector2 one = new(MathF.Cos(angle - half), MathF.Sin(angle - half)), other = new(MathF.Cos(angle + half), MathF.Sin(angle + half));
            path.MoveTo(0, 0);
            path.LineTo(one.X * radius, one.Y * radius);
            path.LineTo(other.X * radius, other.Y * radius);
            path.Close();
        }
        return path.Detach();
    }

    protected override void OnUpdate() => Node.Rotation += DegreesPerSecond * App.Current.Clock.Delta * App.Current.Input.Liveliness;

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (size.X / 2 != _radius || _whole == null) Build(size.X / 2);
        int whole = canvas.Save();
        if (_ground != null) ClipTo(canvas, _ground.Node);
        canvas.Translate(_radius, _radius);
        DrawAround(canvas, alpha);
        canvas.RestoreToCount(whole);
    }

    protected override void Changed()
    {
        Forget();
        base.Changed();
    }

    protected override void OnDisable() => Forget();

    protected override void OnDestroy()
    {
        Forget();
        _whole?.Dispose();
        _onLight.Dispose();
        _paint.Dispose();
    }

    /// <summary>They may reach beyond a screen that is still on its way, and nothing of them lies on the one behind it.</summary>
    private static void ClipTo(SKCanvas canvas, Node ground)
    {
        var place = canvas.TotalMatrix;
        var seen = ground.OnScreen();
        float height = App.Current.Screen.Size.Y;
        canvas.ResetMatrix();
        canvas.ClipRect(new SKRect(seen.Left, height - seen.Top, seen.Right, height - seen.Bottom));
        canvas.SetMatrix(place);
    }

    /// <summary>Draws them around the canvas's (0, 0).</summary>
    private void DrawAround(SKCanvas canvas, float alpha)
    {
        if (_ground != null && canvas.Context == null && FindEnd(_ground, canvas.TotalMatrix) is { } end)
        {
            // Without a graphics card one shape and a picture are there sooner still.
            _paint.Color = Shown(alpha);
            canvas.DrawPath(_whole, _paint);
            canvas.ResetMatrix();
            canvas.DrawImage(end, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
            return;
        }
        // They are cut from a small picture of their light: a gradient would take five times as long. It does not turn with them, which costs time too.
        var place = canvas.TotalMatrix;
        var middle = place.MapPoint(0, 0);
        float pixel = RadiusOn(place) / Steps;
        canvas.ResetMatrix();
        canvas.Translate(middle.X - Steps * pixel, middle.Y - Steps * pixel);
        canvas.Scale(pixel);
        if (pixel <= 0 || !canvas.TotalMatrix.TryInvert(out var toLight)) return;
        _whole?.Transform(toLight.PreConcat(place), _onLight);
        (_paint.Shader, _paint.Color) = (_light ??= PaintLight(Shown()), Fade(SKColors.White, alpha));
        canvas.DrawPath(_onLight, _paint);
        _paint.Shader = null;
    }

    private static SKShader PaintLight(SKColor color)
    {
        using var fading = SKShader.CreateRadialGradient(new(Steps, Steps), Steps, [color, color.WithAlpha(0)], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fading };
        using var picture = PixelStore.Paint(new SKImageInfo(2 * Steps, 2 * Steps), canvas => canvas.DrawPaint(paint));
        return picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Nearest));
    }

    private float RadiusOn(in SKMatrix place) => _radius * new Vector2(place.ScaleX, place.SkewY).Length();

    private void Build(float radius)
    {
        _whole?.Dispose();
        (_radius, _whole) = (radius, Outline(radius));
    }

    /// <summary>The ground once more, to be shown over the rays: the more of it, the farther it is from their middle. Null while that moves.</summary>
    private SKImage? FindEnd(Ground ground, in SKMatrix place)
    {
        var middle = place.MapPoint(0, 0);
        float radius = RadiusOn(place);
        var screen = App.Current.Screen.Size;
        var now = (new SKPoint(MathF.Round(middle.X), MathF.Round(middle.Y)), MathF.Round(radius), screen);
        bool isStill = now == _last;
        _last = now;
        if (now == _endFor) return _end;
        ForgetEnd();
        if (isStill) _ = PaintEnd(ground, now);
        return _end;
    }

    /// <summary>Has the end painted beside the game: that takes as long as two frames.</summary>
    private async Task PaintEnd(Ground ground, (SKPoint Middle, float Radius, Vector2 Screen) place)
    {
        _endFor = place;
        using var recorder = new SKPictureRecorder();
        var size = ground.Node.Size;
        ground.Paint(recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)), size);
        using var picture = recorder.EndRecording();
        var node = ground.Node;
        var corner = node.ToScreen(new Vector2(node.Rect.Left, node.Rect.Top));
        // An Arabic window is mirrored.
        var onScreen = SKMatrix.CreateScaleTranslation(node.ToWorld.M11, node.ToWorld.M22, corner.X, place.Screen.Y - corner.Y);
        try
        {
            var end = await App.Current.Workers.Ask(() => PaintEnd(picture, onScreen, place.Middle, place.Radius, place.Screen));
            if (IsDead || place != _endFor) end.Dispose();
            else _end = end;
        }
        catch (Exception e)
        {
            Log.Error("The end of the rays could not be painted; they are drawn the slower way.", e);
        }
    }

    private static SKImage PaintEnd(SKPicture ground, SKMatrix place, SKPoint middle, float radius, Vector2 screen)
    {
        var info = new SKImageInfo((int)screen.X, (int)screen.Y);
        // A gradient takes long, and is soft enough to be enlarged. For a screen of an odd size too it is filled to its edges: else the rays would miss there.
        var half = info.WithSize((info.Width + 1) / 2, (info.Height + 1) / 2);
        using var small = SKSurface.Create(half);
        small.Canvas.Scale(half.Width / screen.X, half.Height / screen.Y);
        using (var far = SKShader.CreateRadialGradient(middle, radius, [SKColors.Transparent, SKColors.White], null, SKShaderTileMode.Clamp))
        using (var fade = new SKPaint { Shader = far })
            small.Canvas.DrawRect(0, 0, screen.X, screen.Y, fade);
        using var seen = small.Snapshot();
        return PixelStore.Paint(info, canvas =>
        {
            canvas.DrawPicture(ground, place);
            using var fade = new SKPaint { BlendMode = SKBlendMode.DstIn };
            canvas.DrawImage(seen, new SKRect(0, 0, screen.X, screen.Y), new SKSamplingOptions(SKFilterMode.Linear), fade);
        });
    }

    private void Forget()
    {
        ForgetEnd();
        _light?.Dispose();
        _light = null;
    }

    private void ForgetEnd()
    {
        _end?.Dispose();
        (_end, _endFor) = (null, default);
    }
}
