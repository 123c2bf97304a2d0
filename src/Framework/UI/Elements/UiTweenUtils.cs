namespace Twinsight.Framework.UI.Elements;

/// <summary>Stops tweens that may have ended by themselves.</summary>
public static class UiTweenUtils
{
    /// <param name="complete">Whether the tween jumps to its end first.</param>
    public static void SafeKill(Tween? tween, bool complete = false)
    {
        if (tween is not { IsActive: true }) return;
        if (complete) tween.Complete();
        tween.Stop();
    }
}
