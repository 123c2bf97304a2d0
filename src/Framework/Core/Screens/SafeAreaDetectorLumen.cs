namespace Twinsight.Framework.Core;

/// <summary>Takes the system's word for the safe area.</summary>
public sealed class SafeAreaDetectorLumen : ISafeAreaDetector
{
    public Box SafeArea() => App.Current.Screen.SafeArea;
}
