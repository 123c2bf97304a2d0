namespace Twinsight.Framework.UI.Kit;

/// <summary>The window behind a popup: the screen as it was, out of focus and darkened.</summary>
public sealed class BlurBackView : AbstractWindowView, IShowAnimation, IHideAnimation
{
    private const float FadeSeconds = 0.15f, CompleteSeconds = 0.1f, ShadowAlpha = 0.6f;

    private readonly Graphic _image;
    private readonly BlurredScreen _bluredScreen;
    private Tween? _fade;
    private Routine? _showing;
    private bool _showShadow = true;

    private BlurBackView(Graphic image, BlurredScreen bluredScreen) => (_image, _bluredScreen) = (image, bluredScreen);

    /// <summary>Builds the window's content on its node.</summary>
    public static BlurBackView Build(Node window)
    {
        var screen = new Node("Screen", window).Stretch().Add(new BlurredScreen());
        var image = new Node("Shadow", window).Stretch().Add(new PlainColor { Color = SKColors.Transparent });
        return new BlurBackView(image, screen);
    }

    /// <summary>Whether the screen is darkened too.</summary>
    public void SetShadowActive(bool isActive) => _showShadow = isActive;

    /// <summary>Darkens the screen later, while a popup with a darkness of its own covers it: it then stays dark until the next popup is there.</summary>
    public void Darken()
    {
        _showShadow = true;
        _fade?.Stop();
        _fade = _image.AlphaTo(ShadowAlpha, FadeSeconds);
    }

    /// <inheritdoc cref="SetShadowActive"/>
    internal bool HasShadow => _showShadow;

    public void PlayShow(Action showLogic, Action onComplete) => _showing = App.Current.Routines.Run(Showing(showLogic, onComplete));

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        // It may be closed before its picture was taken.
        _showing?.Stop();
        _fade?.Stop();
        _fade = _image.AlphaTo(0, FadeSeconds).OnEnd(() =>
        {
            hideLogic();
            onComplete();
        });
        _bluredScreen.ColorTo(SKColors.White.WithAlpha(0), FadeSeconds);
    }

    protected override void OnEnable() => ThemeManager.OnThemeChanged += TakeScrim;

    protected override void OnDisable() => ThemeManager.OnThemeChanged -= TakeScrim;

    protected override void OnDestroy()
    {
        _fade?.Stop();
        base.OnDestroy();
    }

    private IEnumerator<Wait> Showing(Action showLogic, Action onComplete)
    {
        yield return Wait.EndOfFrame;
        if (IsDead) yield break;
        _bluredScreen.Take();
        yield return Wait.NextFrame;
        yield return Wait.EndOfFrame;
        if (IsDead) yield break;
        showLogic();
        _fade?.Stop();
        _image.Color = Tones.Scrim.WithAlpha(0);
        _fade = _image.AlphaTo(_showShadow ? ShadowAlpha : 0, FadeSeconds);
        _bluredScreen.Color = SKColors.White.WithAlpha(0);
        _bluredScreen.ColorTo(SKColors.White, FadeSeconds);
        _bluredScreen.Node.Active = true;
        Tween.Call(CompleteSeconds, onComplete, this).InRealTime();
    }

    private void TakeScrim()
    {
        if (_bluredScreen.IsTaken) _image.Color = Tones.Scrim.WithAlpha(_image.Color.Alpha);
    }
}
