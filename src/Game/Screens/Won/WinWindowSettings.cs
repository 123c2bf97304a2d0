namespace Twinsight.Game;

/// <summary>The arguments for opening the window after a win. The caller can do something else before the buttons appear.</summary>
public sealed class WinWindowSettings
{
    private Action? _callback;

    public WinWindowSettings() => WidgetsAnimationCompleteAction = CanFinishAnimations;

    /// <summary>Called when everything except the buttons is visible. The buttons appear after a call of <see cref="CanFinishAnimations"/>.</summary>
    public Action? WidgetsAnimationCompleteAction { get; set; }

    /// <param name="callback">Shows the buttons.</param>
    public void WidgetsAnimationComplete(Action callback)
    {
        _callback = callback;
        WidgetsAnimationCompleteAction?.Invoke();
    }

    public void CanFinishAnimations() => _callback?.Invoke();
}
