namespace Twinsight.Framework.Core;

/// <summary>Finds the part of the screen that nothing covers.</summary>
public interface ISafeAreaDetector
{
    /// <summary>In pixels, from the lower left.</summary>
    Box SafeArea();
}

/// <summary>Leaves out the status bar at the top, which a desktop window does not have.</summary>
public sealed class SafeAreaDetectorAndroid : ISafeAreaDetector
{
    public Box SafeArea()
    {
        var screen = App.Current.Screen;
        float statusBar = screen.Insets.Y;
        return new Box(0, 0, screen.Size.X, screen.Size.Y - statusBar);
    }
}

/// <summary>Takes the system's word for the safe area.</summary>
public sealed class SafeAreaDetectorLumen : ISafeAreaDetector
{
    public Box SafeArea() => App.Current.Screen.SafeArea;
}
