namespace Twinsight.Framework.UI.Kit;

/// <summary>The window behind a popup: the screen as it was, out of focus and in dusk.</summary>
public sealed class BlurBackView : AbstractWindowView, IShowAnimation, IHideAnimation
{
    private const float CompleteSeconds = 0.1f, HideSeconds = 0.18f;

    private Routine? _showing;
    private bool _showShadow = true;

    private BlurBackView(Veil veil) => Veil = veil;

    /// <summary>Popups over this window bring none of their own; they are the lamp in this one.</summary>
    internal Veil Veil { get; }

    /// <summary>Builds the window's content on its node.</summary>
    public static BlurBackView Build(Node window) => new(new Node("Screen", window).Stretch().Add(new Veil()));

    /// <summary>Whether dusk falls at once, instead of with the popup.</summary>
    public void SetShadowActive(bool isActive) => _showShadow = isActive;

    /// <summary>Lets dusk fall while a popup of another scene, which brings its own, covers the screen: it then stays until the next popup is there.</summary>
    public void Darken()
    {
        if (!Veil.IsDark) Veil.Light(static () => null);
    }

    public void PlayShow(Action showLogic, Action onComplete) => _showing = App.Current.Routines.Run(Showing(showLogic, onComplete));

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        // It may be closed before its picture was taken.
        _showing?.Stop();
        Veil.ColorTo(SKColors.White.WithAlpha(0), HideSeconds).InRealTime().OnEnd(() =>
        {
            hideLogic();
            onComplete();
        });
    }

    private IEnumerator<Wait> Showing(Action showLogic, Action onComplete)
    {
        yield return Wait.EndOfFrame;
        if (IsDead) yield break;
        (Veil.IsDark, Veil.Dusk) = (_showShadow, Dusk.Evening);
        Veil.Take();
        yield return Wait.NextFrame;
        yield return Wait.EndOfFrame;
        if (IsDead) yield break;
        showLogic();
        Veil.Color = SKColors.White.WithAlpha(0);
        Veil.ColorTo(SKColors.White, Veil.Seconds).InRealTime();
        Veil.Node.Active = true;
        Tween.Call(CompleteSeconds, onComplete, this).InRealTime();
    }
}
