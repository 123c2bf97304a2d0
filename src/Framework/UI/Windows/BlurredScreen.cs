namespace Twinsight.Framework.UI.Screens;

/// <summary>Shows within its rectangle what lies behind it on the screen, out of focus: the backdrop of popups.</summary>
/// <remarks>
/// Everything stays in its place on the screen, also in a window that is mirrored or moves. The picture is taken anew when
/// the window's size, the theme or the language changes; what moves behind it stands still.
/// </remarks>
public sealed class BlurredScreen : Graphic
{
    private const float Sigma = 9;

    private readonly SKPaint _paint = new();
    private Texture? _picture;
    private LocalizationController? _localization;

    /// <summary>The window that it belongs to, nothing of which gets into the picture; null when nothing stands before it in the window.</summary>
    public Node? Window { get; init; }

    /// <summary>Whether it takes its picture whenever it appears, without being told.</summary>
    public bool IsAutomatic { get; init; }

    protected override float Overhang => 0;

    protected override bool IsOpaque => IsTaken && Shown().Alpha == 255;

    /// <summary>Whether it has a picture to show.</summary>
    public bool IsTaken => _picture != null;

    public void Take()
    {
        Forget();
        _picture = ScreenCopy.TakeBlurred(Sigma * (Node.GetAbove<Canvas>()?.PixelScale ?? 1), behind: Window ?? Node);
        Changed();
    }

    public void Forget()
    {
        _picture?.Dispose();
        _picture = null;
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_picture == null) return;
        var screen = App.Current.Screen.Size;
        _paint.Color = Shown(alpha);
        canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
        canvas.ResetMatrix();
        _picture.Draw(canvas, new SKRect(0, 0, _picture.Size.X, _picture.Size.Y), new SKRect(0, 0, screen.X, screen.Y), _paint);
        canvas.Restore();
    }

    protected override void OnEnable()
    {
        ThemeManager.OnThemeChanged += TakeAgain;
        App.Current.Screen.Changed += TakeAgain;
        _localization = LocalizationController.Instance;
        if (_localization != null) _localization.OnLanguageChange += TakeAgain;
        if (IsAutomatic) Run(Taking());
    }

    protected override void OnDisable()
    {
        ThemeManager.OnThemeChanged -= TakeAgain;
        App.Current.Screen.Changed -= TakeAgain;
        if (_localization != null) _localization.OnLanguageChange -= TakeAgain;
        if (IsAutomatic) Forget();
    }

    protected override void OnDestroy()
    {
        Forget();
        _paint.Dispose();
    }

    private void TakeAgain()
    {
        if (IsTaken) Run(Taking());
    }

    /// <summary>Waits until everything behind has found its place.</summary>
    private IEnumerator<Wait> Taking()
    {
        yield return Wait.EndOfFrame;
        Take();
    }
}
