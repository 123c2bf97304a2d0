namespace Twinsight.Framework.UI.Screens;

/// <summary>Dusk over the screen behind a popup, which is out of focus; the popup's card is the lamp in it.</summary>
/// <remarks>
/// All is painted once, into a small picture. Everything stays in its place on the screen, also in a window that is mirrored or
/// moves. The picture is taken anew when the window's size, the theme or the language changes; what moves behind it stands still.
/// </remarks>
public sealed class Veil : Graphic, IThemeListener
{
    /// <summary>How long it takes to fall.</summary>
    public const float Seconds = 0.25f;

    // The blur reaches so far, the light so many widths of the screen.
    private const float Sigma = 12, LightRadius = 0.56f;

    private readonly SKPaint _paint = new();
    private Texture? _blurred, _picture, _large;
    private LocalizationController? _localization;
    private Func<Node?>? _lamp;
    private Vector2? _light;
    private Tween? _change;
    private float _dusk = 1, _way = 1;
    private Dusk _before = Dusk.Evening;

    /// <summary>The window that it belongs to, nothing of which gets into the picture; null when nothing stands before it in the window.</summary>
    public Node? Window { get; init; }

    /// <summary>What is left out of the picture although it lies behind the window: it would be brown stains in the dusk.</summary>
    public IReadOnlyList<Node> Spared { get; set; } = [];

    /// <summary>Whether it takes its picture whenever it appears, without being told.</summary>
    public bool IsAutomatic { get; init; }

    /// <summary>What falls with it; another popup in the same dusk may bring its own.</summary>
    public Dusk Dusk { get; set; } = Dusk.Evening;

    /// <summary>Off: the screen is only out of focus, until there is a lamp.</summary>
    public bool IsDark
    {
        get => _dusk > 0;
        set => (_dusk, _lamp, _light) = (value ? 1 : 0, null, null);
    }

    protected override float Overhang => 0;

    protected override bool IsOpaque => IsTaken && Shown().Alpha == 255;

    /// <summary>Whether it has a picture to show.</summary>
    public bool IsTaken => _blurred != null;

    public void Take()
    {
        Forget();
        // What is only passing would stay in the picture.
        var lasting = App.Current.Scenes.Lasting.Root;
        _blurred = ScreenCopy.Without([.. Spared, .. Passing<Afterimage>(), .. Passing<FlyingPrint>()],
            () => ScreenCopy.TakeBlurred(Sigma * (Node.GetAbove<Canvas>()?.PixelScale ?? 1), behind: Window ?? Node));
        if (_change == null) _light = null;
        Changed();

        IEnumerable<Node> Passing<T>() where T : Component => lasting.AllBelow<T>().Select(static part => part.Node);
    }

    /// <summary>The light goes to where another card is, and it gets dark around that if it wasn't.</summary>
    /// <param name="lamp">Asked again later: a card may grow, or get a prize on its edge.</param>
    /// <param name="dusk">As it was unless said.</param>
    public void Light(Func<Node?> lamp, Dusk? dusk = null)
    {
        _change?.Stop();
        (_before, Dusk) = (Dusk, dusk ?? Dusk);
        if (!IsTaken)
        {
            (_dusk, _way, _lamp, _light) = (1, 1, lamp, null);
            return;
        }
        Vector2 from = FindLight();
        float dark = _dusk;
        _lamp = lamp;
        _change = Tween.Value(0, 1, Seconds, way =>
        {
            (_dusk, _way) = (float.Lerp(dark, 1, way), way);
            _light = Vector2.Lerp(from, FindLamp(), way);
            Repaint();
        }, this).Ease(Easing.OutQuad).InRealTime().OnEnd(() => _change = null);
    }

    protected override Action? Prepare(in SKMatrix place, Vector2 size)
    {
        if (_blurred is not { } blurred || (_picture != null && (_large != null || _change != null))) return null;
        // Other threads don't look at nodes.
        FindLight();
        var screen = App.Current.Screen.Size;
        return () =>
        {
            var picture = _picture ??= Paint(blurred);
            if (_change == null) _large ??= Enlarge(picture, new SKRect(0, 0, screen.X, screen.Y));
        };
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_blurred == null) return;
        var picture = _picture ??= Paint(_blurred);
        var screen = App.Current.Screen.Size;
        _paint.Color = Shown(alpha);
        canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
        canvas.ResetMatrix();
        var whole = new SKRect(0, 0, screen.X, screen.Y);
        // Without a graphics card, to enlarge it takes four times as long as all else that is drawn; so that is done once, unless the light moves.
        if (canvas.Context == null && _change == null) canvas.DrawImage((_large ??= Enlarge(picture, whole)).Image, 0, 0, SKSamplingOptions.Default, _paint);
        else picture.Draw(canvas, new SKRect(0, 0, picture.Size.X, picture.Size.Y), whole, _paint);
        canvas.Restore();
    }

    void IThemeListener.OnThemeChanged() => TakeAgain();

    protected override void OnEnable()
    {
        App.Current.Screen.Changed += TakeAgain;
        _localization = LocalizationController.Instance;
        if (_localization != null) _localization.OnLanguageChange += TakeAgain;
        if (IsAutomatic) Run(Taking());
    }

    protected override void OnDisable()
    {
        App.Current.Screen.Changed -= TakeAgain;
        if (_localization != null) _localization.OnLanguageChange -= TakeAgain;
        if (IsAutomatic) Forget();
    }

    protected override void OnDestroy()
    {
        Forget();
        _paint.Dispose();
    }

    /// <summary>Where the light is, from (0, 0) to (1, 1) on the screen.</summary>
    private Vector2 FindLight() => _light ??= FindLamp();

    private Vector2 FindLamp() => _lamp?.Invoke() is { IsDead: false } lamp ? lamp.ToScreen(lamp.Rect.Middle) / App.Current.Screen.Size : new Vector2(0.5f);

    private Texture Paint(Texture blurred)
    {
        // Pixels of the screen's own kind, without holes, are enlarged six times as quickly as others.
        var info = new SKImageInfo(blurred.Width, blurred.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        var all = new SKRect(0, 0, info.Width, info.Height);
        using var surface = SKSurface.Create(info);
        using (var vivid = SKColorFilter.CreateColorMatrix(Saturation(float.Lerp(1, Tones.IsDark ? 1.4f : 1.25f, _dusk))))
        using (var paint = new SKPaint { ColorFilter = vivid, BlendMode = SKBlendMode.Src })
            surface.Canvas.DrawImage(blurred.Image, 0, 0, SKSamplingOptions.Default, paint);
        if (_dusk > 0)
        {
            float thick = _dusk * float.Lerp(_before.Mist, Dusk.Mist, _way);
            using var ground = FromTop(Tones.GroundTop, Tones.GroundBottom);
            using var mist = new SKPaint { Shader = ground, IsDither = true, Color = SKColors.White.WithAlpha((byte)(255 * thick)) };
            if (thick > 0) surface.Canvas.DrawRect(all, mist);
            using var dusk = FromTop(Find(static dusk => dusk.Top), Find(static dusk => dusk.Bottom));
            using var dark = new SKPaint { Shader = dusk, BlendMode = SKBlendMode.Multiply, IsDither = true, Color = Fade(SKColors.White, _dusk) };
            surface.Canvas.DrawRect(all, dark);
            var (lamp, place) = (Find(static dusk => dusk.Lamp), FindLight());
            SKColor[] colors = [Fade(lamp, _dusk), Fade(lamp, 0.42f * _dusk), lamp.WithAlpha(0)];
            var middle = new SKPoint(place.X * info.Width, (1 - place.Y) * info.Height);
            using var light = SKShader.CreateRadialGradient(middle, LightRadius * info.Width, colors, [0, 0.45f, 1], SKShaderTileMode.Clamp);
            using var bright = new SKPaint { Shader = light, BlendMode = SKBlendMode.Screen, IsDither = true };
            surface.Canvas.DrawRect(all, bright);
        }
        return new Texture(surface.Snapshot());

        SKShader FromTop(SKColor top, SKColor bottom) =>
            SKShader.CreateLinearGradient(default, new(0, info.Height), [top, bottom], null, SKShaderTileMode.Clamp);
    }

    /// <summary>One of the dusk's colours, on its way from that of the popup before.</summary>
    private SKColor Find(Func<Dusk, ThemeColor> color) => Tones.Of(color(_before)).Towards(Tones.Of(color(Dusk)), _way);

    private static Texture Enlarge(Texture picture, SKRect whole)
    {
        const int bands = 8;
        var info = new SKImageInfo((int)whole.Width, (int)whole.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        using var large = PixelStore.Make(info);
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

    private void Forget()
    {
        Repaint();
        _blurred?.Dispose();
        _blurred = null;
    }

    private void TakeAgain()
    {
        if (!IsTaken) return;
        // The dusk itself is another at once.
        Repaint();
        Run(Taking());
    }

    /// <summary>Waits until everything behind has found its place.</summary>
    private IEnumerator<Wait> Taking()
    {
        yield return Wait.EndOfFrame;
        Take();
    }
}
