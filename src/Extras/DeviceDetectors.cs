using static Twinsight.Framework.Core.ScreenUtils;

namespace Twinsight.Framework.Core;

/// <summary>Tells the kind by the device's model name.</summary>
public sealed class DeviceTypeDetectorIos(string model) : IDeviceTypeDetector
{
    public TypeOfMobileDevice GetDeviceType(float aspect) =>
        model.Contains("iPad", StringComparison.Ordinal) ? TypeOfMobileDevice.Tablet : DeviceTypeDetectorCommon.PhoneOf(aspect);
}

/// <summary>Takes the system's word, but leaves room for the status bar on small screens that do not tell of it.</summary>
public sealed class SafeAreaDetectorIos(int iphone5TopSafeSpace = 32) : ISafeAreaDetector
{
    private const int SmallHeight = 1136;

    private readonly int _iphone5TopSafeSpace = iphone5TopSafeSpace;

    public Box SafeArea()
    {
        var screen = App.Current.Screen;
        var safe = screen.SafeArea;
        bool tellsNothing = Math.Abs(safe.Height - screen.Size.Y) < 0.1f;
        return screen.Size.Y <= SmallHeight && tellsNothing
            ? new Box(0, 0, screen.Size.X, screen.Size.Y - _iphone5TopSafeSpace)
            : safe;
    }
}
