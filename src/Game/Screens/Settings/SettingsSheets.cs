namespace Twinsight.Game;

/// <summary>The transitions between the settings and the sheets that are opened from them.</summary>
internal static class SettingsSheets
{
    private const float Seconds = 0.3f;

    public static IWindowTransition Forward =>
        Measures.IsPhone ? new WindowSwipeTransitionForward(ESwipeAnimationType.FromRightToLeft, Seconds) : new EmptyTransition();

    public static IWindowTransition Back =>
        Measures.IsPhone ? new WindowSwipeTransitionBack(ESwipeAnimationType.FromLeftToRight, Seconds) : new EmptyTransition();
}
