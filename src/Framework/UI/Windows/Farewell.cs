namespace Twinsight.Framework.UI.Windows;

/// <summary>Lets windows go. What fails on the way out is logged and goes no further, so that it never keeps the next window from the player.</summary>
internal static class Farewell
{
    public static void Do(object window, Action step)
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

    /// <param name="hide">Calls its argument when the window is gone.</param>
    /// <param name="disappear">Takes the window off the screen when <paramref name="hide"/> fails to.</param>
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
        // Later it is the next window that fails, and who opened it is to know.
        catch (Exception e) when (!isGone)
        {
            Report(window, e);
            disappear();
            onComplete?.Invoke();
        }
    }

    private static void Report(object window, Exception e) =>
        Log.Error($"[QuorUI] {window.GetType().Name} failed while it closed or was covered; the other windows go on.", e);
}
