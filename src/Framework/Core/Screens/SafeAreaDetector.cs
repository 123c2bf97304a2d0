namespace Twinsight.Framework.Core;

/// <summary>Determines the safe area: the part of the screen that no system element covers.</summary>
public interface ISafeAreaDetector
{
    /// <summary>Returns the safe area in pixels, measured from the lower left corner.</summary>
    Box SafeArea();
}

/// <summary>Excludes the status bar at the top of the screen. Desktop windows have none.</summary>
public sealed class SafeAreaDetectorAndroid : ISafeAreaDetector
{
    public Box SafeArea()
    {
        var screen = App.Current.Screen;
        float statusBar = screen.Insets.Y;
        return new Box(0, 0, screen.Size.X, screen.Size.Y - statusBar);
    }
}

/// <summary>Uses the safe area that the system reports.</summary>
public sealed class SafeAreaDetectorLumen : ISafeAreaDetector
{
    public Box SafeArea() => App.Current.Screen.SafeArea;
}
