namespace Twinsight.Game;

/// <summary>What the window after a win is opened with: before its buttons come, whoever opened it may do something else.</summary>
public sealed class WinWindowSettings
{
    private Action? _callback;

    public WinWindowSettings() => WidgetsAnimationCompleteAction = CanFinishAnimations;

    /// <summary>Called when the window has shown everything but its buttons. It waits with those for <see cref="CanFinishAnimations"/>.</summary>
    public Action? WidgetsAnimationCompleteAction { get; set; }

    /// <param name="callback">Shows the buttons.</param>
    public void WidgetsAnimationComplete(Action callback)
    {
        _callback = callback;
        WidgetsAnimationCompleteAction?.Invoke();
    }

    public void CanFinishAnimations() => _callback?.Invoke();
}
