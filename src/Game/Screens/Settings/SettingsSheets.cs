namespace Twinsight.Game;

/// <summary>How the sheets that are opened from the settings take the place of these, and give it back.</summary>
internal static class SettingsSheets
{
    private const float Seconds = 0.3f;

    public static IWindowTransition Forward =>
        Measures.IsPhone ? new WindowSwipeTransitionForward(ESwipeAnimationType.FromRightToLeft, Seconds) : new EmptyTransition();

    public static IWindowTransition Back =>
        Measures.IsPhone ? new WindowSwipeTransitionBack(ESwipeAnimationType.FromLeftToRight, Seconds) : new EmptyTransition();
}
