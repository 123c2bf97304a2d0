namespace Twinsight.Framework.UI.Windows;

/// <summary>Runs code that closes windows. Exceptions are logged and not passed on, so that the next window can always open.</summary>
internal static class WindowCleanup
{
    public static void RunSafely(object window, Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            Report(window, e);
        }
    }

    /// <param name="hide">Hides the window and calls its argument when it is hidden.</param>
    /// <param name="disappear">Hides the window if <paramref name="hide"/> throws an exception.</param>
    public static void Hide(object window, Action<Action> hide, Action disappear, Action? onComplete)
    {
        bool isGone = false;
        try
        {
            hide(() =>
            {
                isGone = true;
                onComplete?.Invoke();
            });
        }
        // After the window is hidden, an exception comes from opening the next window and is passed on to the caller.
        catch (Exception e) when (!isGone)
        {
            Report(window, e);
            disappear();
            onComplete?.Invoke();
        }
    }

    private static void Report(object window, Exception e) =>
        Log.Error($"[QuorUI] {window.GetType().Name} failed while it was closed or covered; the other windows continue.", e);
}
