namespace Twinsight.Framework.UI.Screens;

/// <summary>The blurred and darkened copy of the screen behind a popup, with a light around the popup's card.</summary>
/// <remarks>
/// The copy is made once and kept in a small size. It keeps its place on the screen, even if the window is mirrored or moves.
/// It is updated when the window's size, the theme or the language changes, but not when something behind it moves.
/// </remarks>
public sealed class PopupBackdrop : Graphic, IThemeListener
{
    /// <summary>The duration for darkening the screen, in seconds.</summary>
    public const float Seconds = 0.25f;

    // The radius of the blur, and the radius of the light as a fraction of the screen's width.
    private const float Sigma = 12, LightRadius = 0.56f;

    private readonly SKPaint _paint = new();
    private Texture? _blurred, _picture, _large;
    private LocalizationController? _localization;
    private Func<Node?>? _findLightNode;
    private Vector2? _light;
    private Tween? _lightTween;
    private float _darkness = 1, _colorProgress = 1;
    private BackdropColors _previousColors = BackdropColors.Ordinary;

    /// <summary>The window in front of the copied screen, which is left out of the copy; null if the backdrop is the first element in its window.</summary>
    public Node? Window { get; init; }

    /// <summary>Nodes to leave out of the copy, because they would look like brown stains when darkened.</summary>
    public IReadOnlyList<Node> ExcludedNodes { get; set; } = [];

    /// <summary>Whether to copy the screen automatically when the backdrop is activated.</summary>
    public bool IsAutomatic { get; init; }

    /// <summary>The colours for darkening. Each popup over the same backdrop can set its own.</summary>
    public BackdropColors Colors { get; set; } = BackdropColors.Ordinary;

    /// <summary>Whether the screen is darkened. Otherwise it is only blurred, until <see cref="Light"/> is called.</summary>
    public bool IsDark
    {
        get => _darkness > 0;
        set => (_darkness, _findLightNode, _light) = (value ? 1 : 0, null, null);
    }

    protected override float Overhang => 0;

    protected override bool IsOpaque => HasCopy && GetShownColor().Alpha == 255;

    /// <summary>Whether there is a copy of the screen.</summary>
    public bool HasCopy => _blurred != null;

    public void Take()
    {
        ClearCopy();
        // Leave out elements that are only passing, because they would stay in the copy.
        var lasting = App.Current.Scenes.Persistent.Root;
        _blurred = ScreenCopy.TakeWithout([.. ExcludedNodes, .. Passing<Afterimage>(), .. Passing<FlyingPrint>()],
            () => ScreenCopy.TakeBlurred(Sigma * (Node.GetAbove<Canvas>()?.PixelScale ?? 1), behind: Window ?? Node));
        if (_lightTween == null) _light = null;
        Changed();

        IEnumerable<Node> Passing<T>() where T : Component => lasting.AllBelow<T>().Select(static part => part.Node);
    }

    /// <summary>Moves the light to another card, and darkens the screen if it is not dark yet.</summary>
    /// <param name="findLightNode">Returns the node at the centre of the light. It is called again later, because the card may change.</param>
    /// <param name="colors">The new colours for darkening; null to keep the current ones.</param>
    public void Light(Func<Node?> findLightNode, BackdropColors? colors = null)
    {
        _lightTween?.Stop();
        (_previousColors, Colors) = (Colors, colors ?? Colors);
        if (!HasCopy)
        {
            (_darkness, _colorProgress, _findLightNode, _light) = (1, 1, findLightNode, null);
            return;
        }
        Vector2 from = FindLight();
        float dark = _darkness;
        _findLightNode = findLightNode;
        _lightTween = Tween.Value(0, 1, Seconds, way =>
        {
            (_darkness, _colorProgress) = (float.Lerp(dark, 1, way), way);
            _light = Vector2.Lerp(from, FindLightTarget(), way);
            Repaint();
        }, this).Ease(Easing.OutQuad).InRealTime().OnEnd(() => _lightTween = null);
    }

    protected override Action? Prepare(in SKMatrix place, Vector2 size)
    {
        if (_blurred is not { } blurred || (_picture != null && (_large != null || _lightTween != null))) return null;
        // Compute the position of the light now, because nodes must not be read on other threads.
        FindLight();
        var screen = App.Current.Screen.Size;
        return () =>
        {
            var picture = _picture ??= Paint(blurred);
            if (_lightTween == null) _large ??= Enlarge(picture, new SKRect(0, 0, screen.X, screen.Y));
        };
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_blurred == null) return;
        var picture = _picture ??= Paint(_blurred);
        var screen = App.Current.Screen.Size;
        _paint.Color = GetShownColor(alpha);
        canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
        canvas.ResetMatrix();
        var whole = new SKRect(0, 0, screen.X, screen.Y);
        // Without a graphics card, enlarging the picture takes four times as long as everything else. So keep the enlarged picture, unless the light is moving.
        if (canvas.Context == null && _lightTween == null) canvas.DrawImage(
            (_large ??= Enlarge(picture, whole)).Image, 0, 0, SKSamplingOptions.Default, _paint);
        else picture.Draw(canvas, new SKRect(0, 0, picture.Size.X, picture.Size.Y), whole, _paint);
        canvas.Restore();
    }

    void IThemeListener.OnThemeChanged() => Retake();

    protected override void OnEnable()
    {
        App.Current.Screen.Changed += Retake;
        _localization = LocalizationController.Instance;
        if (_localization != null) _localization.OnLanguageChange += Retake;
        if (IsAutomatic) Run(TakeAfterLayout());
    }

    protected override void OnDisable()
    {
        App.Current.Screen.Changed -= Retake;
        if (_localization != null) _localization.OnLanguageChange -= Retake;
        if (IsAutomatic) ClearCopy();
    }

    protected override void OnDestroy()
    {
        ClearCopy();
        _paint.Dispose();
    }

    /// <summary>Returns the position of the light on the screen, from (0, 0) at the bottom left to (1, 1).</summary>
    private Vector2 FindLight() => _light ??= FindLightTarget();

    private Vector2 FindLightTarget() =>
        _findLightNode?.Invoke() is { IsDestroyed: false } lamp ? lamp.ToScreen(lamp.Rect.Middle) / App.Current.Screen.Size : new Vector2(0.5f);

    private Texture Paint(Texture blurred)
    {
        // Opaque pixels in the screen's own format can be enlarged six times as fast as others.
        var info = new SKImageInfo(blurred.Width, blurred.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        var all = new SKRect(0, 0, info.Width, info.Height);
        using var surface = SKSurface.Create(info);
        using (var vivid = SKColorFilter.CreateColorMatrix(Saturation(float.Lerp(1, Tones.IsDark ? 1.4f : 1.25f, _darkness))))
        using (var paint = new SKPaint { ColorFilter = vivid, BlendMode = SKBlendMode.Src })
            surface.Canvas.DrawImage(blurred.Image, 0, 0, SKSamplingOptions.Default, paint);
        if (_darkness > 0)
        {
            float thick = _darkness * float.Lerp(_previousColors.ContentFade, Colors.ContentFade, _colorProgress);
            using var ground = FromTop(Tones.GroundTop, Tones.GroundBottom);
            using var mist = new SKPaint { Shader = ground, IsDither = true, Color = SKColors.White.WithAlpha((byte)(255 * thick)) };
            if (thick > 0) surface.Canvas.DrawRect(all, mist);
            using var gradient = FromTop(Find(static colors => colors.Top), Find(static colors => colors.Bottom));
            using var dark = new SKPaint { Shader = gradient, BlendMode = SKBlendMode.Multiply, IsDither = true, Color = Fade(SKColors.White, _darkness) };
            surface.Canvas.DrawRect(all, dark);
            var (lamp, place) = (Find(static colors => colors.Light), FindLight());
            SKColor[] colors = [Fade(lamp, _darkness), Fade(lamp, 0.42f * _darkness), lamp.WithAlpha(0)];
            var middle = new SKPoint(place.X * info.Width, (1 - place.Y) * info.Height);
            using var light = SKShader.CreateRadialGradient(middle, LightRadius * info.Width, colors, [0, 0.45f, 1], SKShaderTileMode.Clamp);
            using var bright = new SKPaint { Shader = light, BlendMode = SKBlendMode.Screen, IsDither = true };
            surface.Canvas.DrawRect(all, bright);
        }
        return new Texture(surface.Snapshot());

        SKShader FromTop(SKColor top, SKColor bottom) =>
            SKShader.CreateLinearGradient(default, new(0, info.Height), [top, bottom], null, SKShaderTileMode.Clamp);
    }

    /// <summary>Returns one of the current colours for darkening. It changes gradually when another popup is opened.</summary>
    private SKColor Find(Func<BackdropColors, ThemeColor> color) => Tones.Of(color(_previousColors)).Mix(Tones.Of(color(Colors)), _colorProgress);

    private static Texture Enlarge(Texture picture, SKRect whole)
    {
        const int bands = 8;
        var info = new SKImageInfo((int)whole.Width, (int)whole.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        using var large = PixelPool.CreateBitmap(info);
        App.Current.Workers.DoAll([.. Enumerable.Range(0, bands).Select(band => (Action)(() => Paint(band)))]);
        large.SetImmutable();
        return new Texture(SKImage.FromBitmap(large));

        void Paint(int band)
        {
            int top = info.Height * band / bands, bottom = info.Height * (band + 1) / bands;
            using var surface = SKSurface.Create(info.WithSize(info.Width, bottom - top), large.GetAddress(0, top), large.RowBytes);
            using var paint = new SKPaint();
            surface.Canvas.Translate(0, -top);
            picture.Draw(surface.Canvas, new SKRect(0, 0, picture.Size.X, picture.Size.Y), whole, paint);
        }
    }

    private static float[] Saturation(float much)
    {
        const float red = 0.213f, green = 0.715f, blue = 0.072f;
        float less = 1 - much;
        return
        [
            red * less + much, green * less, blue * less, 0, 0,
            red * less, green * less + much, blue * less, 0, 0,
            red * less, green * less, blue * less + much, 0, 0,
            0, 0, 0, 1, 0,
        ];
    }

    private void Repaint()
    {
        _picture?.Dispose();
        _large?.Dispose();
        _picture = _large = null;
        Changed();
    }

    private void ClearCopy()
    {
        Repaint();
        _blurred?.Dispose();
        _blurred = null;
    }

    private void Retake()
    {
        if (!HasCopy) return;
        // Update the colours immediately; the new copy follows at the end of the frame.
        Repaint();
        Run(TakeAfterLayout());
    }

    /// <summary>Waits for the end of the frame, when the layout behind the backdrop is complete.</summary>
    private IEnumerator<Wait> TakeAfterLayout()
    {
        yield return Wait.EndOfFrame;
        Take();
    }
}
