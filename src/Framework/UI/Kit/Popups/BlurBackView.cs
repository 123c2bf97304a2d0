using SkiaSharp;
using Twinsight.Engine;
using Twinsight.Framework.UI.Localization;
using Twinsight.Framework.UI.Themes;
using Twinsight.Framework.UI.Windows;

namespace Twinsight.Framework.UI.Kit;

/// <summary>The window behind a popup: the screen as it was, out of focus and darkened.</summary>
public sealed class BlurBackView : AbstractWindowView, IShowAnimation, IHideAnimation
{
    private const float FadeSeconds = 0.15f, CompleteSeconds = 0.1f, ShadowAlpha = 0.6f;

    // In units of the canvas.
    private const float Sigma = 9;

    private readonly Graphic _image;
    private readonly Image _bluredScreen;
    private Texture? _texture;
    private Tween? _fade;
    private Routine? _showing;
    private bool _showShadow = true;

    private BlurBackView(Graphic image, Image bluredScreen) => (_image, _bluredScreen) = (image, bluredScreen);

    /// <summary>Builds the window's content on its node.</summary>
    public static BlurBackView Build(Node window)
    {
        var screen = new Node("Screen", window).Stretch();
        // The picture shows the window as it was seen, which must not be mirrored once more.
        screen.Add(new LocalizedRectNode());
        var image = new Node("Shadow", window).Stretch().Add(new PlainColor { Color = SKColors.Transparent });
        return new BlurBackView(image, screen.Add(new Image()));
    }

    /// <summary>Whether the screen is darkened too.</summary>
    public void SetShadowActive(bool isActive) => _showShadow = isActive;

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

    protected override void OnUnsubscribe() { }

    protected override void OnEnable() => ThemeManager.OnThemeChanged += CaptureAgain;

    protected override void OnDisable() => ThemeManager.OnThemeChanged -= CaptureAgain;

    protected override void OnDestroy()
    {
        _fade?.Stop();
        _texture?.Dispose();
        base.OnDestroy();
    }

    private IEnumerator<Wait> Showing(Action showLogic, Action onComplete)
    {
        yield return Wait.EndOfFrame;
        if (IsDead) yield break;
        Capture();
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

    private void Capture()
    {
        var old = _texture;
        float scale = Node.GetAbove<Canvas>()?.PixelScale ?? 1;
        _bluredScreen.Picture = _texture = ScreenCopy.TakeBlurred(Sigma * scale);
        old?.Dispose();
    }

    /// <summary>What lies behind has other colours now.</summary>
    private void CaptureAgain()
    {
        if (_texture == null) return;
        _image.Color = Tones.Scrim.WithAlpha(_image.Color.Alpha);
        App.Current.Routines.Run(Capturing());

        IEnumerator<Wait> Capturing()
        {
            yield return Wait.EndOfFrame;
            if (IsDead || Node.Parent is not { } parent) yield break;
            // This window and those in front of it don't belong into the picture.
            var front = parent.Children.Skip(Node.Index).Select(n => n.Need<Group>()).ToArray();
            var alphas = Array.ConvertAll(front, g => g.Alpha);
            foreach (var group in front) group.Alpha = 0;
            Capture();
            for (int i = 0; i < front.Length; i++) front[i].Alpha = alphas[i];
        }
    }
}
