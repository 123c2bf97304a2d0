namespace Twinsight.Framework.UI.Kit;

/// <summary>A window that shows the previous screen blurred and darkened, as a background for popups.</summary>
public sealed class BlurBackView : AbstractWindowView, IShowAnimation, IHideAnimation
{
    private const float CompleteSeconds = 0.1f, HideSeconds = 0.18f;

    private Routine? _showing;
    private bool _showShadow = true;

    private BlurBackView(PopupBackdrop backdrop) => Backdrop = backdrop;

    /// <summary>The darkened background. Popups over this window use it instead of their own.</summary>
    internal PopupBackdrop Backdrop { get; }

    /// <summary>Creates the content of the window.</summary>
    public static BlurBackView Build(Node window) => new(new Node("Screen", window).Stretch().Add(new PopupBackdrop()));

    /// <summary>Sets whether the screen is darkened at once. Otherwise it is darkened when a popup opens.</summary>
    public void SetShadowActive(bool isActive) => _showShadow = isActive;

    /// <summary>Darkens the screen now. Call this while a popup of another scene covers it, so that the screen stays dark until the next popup opens.</summary>
    public void Darken()
    {
        if (Backdrop.IsDark) return;
        // The popup's own backdrop has copied the screen without this darkness. When it copies the screen again after a resize, it must look the same.
        foreach (var front in App.Current.Root.AllBelow<PopupBackdrop>())
            if (front != Backdrop && front.HasCopy) front.ExcludedNodes = [.. front.ExcludedNodes, Backdrop.Node];
        Backdrop.Light(static () => null);
    }

    public void PlayShow(Action showLogic, Action onComplete) => _showing = App.Current.Routines.Run(Showing(showLogic, onComplete));

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        // The window may be closed before the copy of the screen was made.
        _showing?.Stop();
        Backdrop.ColorTo(SKColors.White.WithAlpha(0), HideSeconds).InRealTime().OnEnd(() =>
        {
            hideLogic();
            onComplete();
        });
    }

    private IEnumerator<Wait> Showing(Action showLogic, Action onComplete)
    {
        yield return Wait.EndOfFrame;
        if (IsDestroyed) yield break;
        (Backdrop.IsDark, Backdrop.Colors) = (_showShadow, BackdropColors.Ordinary);
        Backdrop.Take();
        yield return Wait.NextFrame;
        yield return Wait.EndOfFrame;
        if (IsDestroyed) yield break;
        showLogic();
        Backdrop.Color = SKColors.White.WithAlpha(0);
        Backdrop.ColorTo(SKColors.White, PopupBackdrop.Seconds).InRealTime();
        Backdrop.Node.Active = true;
        Tween.Call(CompleteSeconds, onComplete, this).InRealTime();
    }
}
