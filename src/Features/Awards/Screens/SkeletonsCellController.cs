/*
 * Draws pale rounded shapes where an award's picture will go, and sweeps a band of light across
 * them during loading. Put builds the node, the hidden icon and the outlines; the cell then drives
 * everything through State. Loading restarts a clock that OnUpdate advances, requesting a redraw
 * each time, and Draw derives the band's position from that clock. The other states request one
 * redraw when they are set.
 */
namespace Twinsight.Awards;

/// <summary>A placeholder for an award: pale shapes, with a moving highlight while the picture is loading.</summary>
internal sealed class SkeletonsCellController : Graphic
{
    /// <summary>
    /// The band's centre runs from -130 to 130, and half its width is 45, so it starts and ends
    /// outside shapes up to 170 wide.
    /// </summary>
    private const float LightWidth = 90, SweepDistance = 260, Seconds = 1.3f, ShowDelay = 0.12f;

    private static readonly ThemeColor Body = AwardsThemeColorsKey.awards_cell_skeleton;

    private readonly SKRoundRect[] _shapes;
    private readonly SKPaint _body = new() { IsAntialias = true }, _light = new();
    private readonly Image _noWifi;
    private float _time;
    /// <summary>
    /// The theme that the gradient was built for; -1 means none yet.
    /// </summary>
    private int _theme = -1;

    private SkeletonsCellController(SKRoundRect[] shapes, Image noWifi)
    {
        (_shapes, _noWifi) = (shapes, noWifi);
        CatchesInput = false;
    }

    public StubCellState State
    {
        get;
        set
        {
            // Setting Loading again must not restart the delay and the sweep.
            if (field == value) return;
            field = value;
            _noWifi.Node.Active = value == StubCellState.NoWifi;
            if (value == StubCellState.Loading) _time = 0;
            App.Current.Redraw();
        }
    }

    /// <summary>Adds a placeholder that fills a cell. The offline icon is centred on the first shape.</summary>
    /// <param name="shapes">The shapes, centred horizontally: distance from the top, width, height and corner radius.</param>
    public static SkeletonsCellController Put(Node cell, params (float Top, float Width, float Height, float Radius)[] shapes)
    {
        var node = new Node("Skeleton", cell).Stretch();
        // At least one shape is required. With a height of 100 the icon measures 42 and sits 29
        // below the shape's top.
        var (top, _, height, _) = shapes[0];
        float size = MathF.Round(height * 0.42f);
        var sign = Pictures.Icon(node, "no-wifi", size, AwardsThemeColorsKey.awards_cell_no_wifi).AtMiddle(top + (height - size) / 2);
        sign.Node.Active = false;
        // Left edges are negative because Draw moves the origin to the cell's middle.
        var outlines = Array.ConvertAll(shapes, static s => new SKRoundRect(SKRect.Create(-s.Width / 2, s.Top, s.Width, s.Height), s.Radius));
        return node.Add(new SkeletonsCellController(outlines, sign));
    }

    protected override float Overhang => 0;

    protected override void OnUpdate()
    {
        if (State != StubCellState.Loading) return;
        _time += App.Current.Clock.RealDelta;
        App.Current.Redraw();
    }

    protected override void OnDestroy()
    {
        foreach (var shape in _shapes) shape.Dispose();
        _body.Dispose();
        _light.Shader?.Dispose();
        _light.Dispose();
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        // No placeholder for a picture that loads quickly: it would only flash.
        if (State == StubCellState.Off || State == StubCellState.Loading && _time < ShowDelay) return;
        UpdateColors();
        _body.Color = Fade(Tones.Of(Body), alpha);
        // Only the alpha matters here: the shader supplies the colour, and the paint's alpha fades
        // it.
        _light.Color = SKColors.White.WithAlpha((byte)(255 * alpha));
        foreach (var shape in _shapes)
        {
            canvas.Save();
            canvas.Translate(size.X / 2, 0);
            canvas.DrawRoundRect(shape, _body);
            if (State == StubCellState.Loading)
            {
                // Clip before moving, or the clip would travel with the light. Restore undoes both
                // for the next shape.
                canvas.ClipRoundRect(shape, antialias: true);
                // At 0.65 s the band is centred (0.5 * 260 - 130 = 0); at 1.3 s it jumps back to
                // -130.
                canvas.Translate(_time / Seconds % 1 * SweepDistance - SweepDistance / 2, 0);
                canvas.DrawRect(-LightWidth / 2, shape.Rect.Top, LightWidth, shape.Rect.Height, _light);
            }
            canvas.Restore();
        }
    }

    private void UpdateColors()
    {
        if (_theme == ThemeManager.ThemeStatic) return;
        _theme = ThemeManager.ThemeStatic;
        _light.Shader?.Dispose();
        var light = Tones.Of(AwardsThemeColorsKey.awards_cell_skeleton_light);
        _light.Shader = SKShader.CreateLinearGradient(new(-LightWidth / 2, 0), new(LightWidth / 2, 0), [light.WithAlpha(0), light, light.WithAlpha(0)], null,
            SKShaderTileMode.Clamp);
    }
}

/// <summary>The state of a placeholder: hidden, loading, or offline.</summary>
internal enum StubCellState { Off, Loading, NoWifi }
