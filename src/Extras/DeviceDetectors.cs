using static Twinsight.Framework.Core.ScreenUtils;

namespace Twinsight.Framework.Core;

/// <summary>Detects phones and tablets by the device's model name.</summary>
public sealed class DeviceTypeDetectorIos(string model) : IDeviceTypeDetector
{
    public TypeOfMobileDevice GetDeviceType(float aspect) =>
        model.Contains("iPad", StringComparison.Ordinal) ? TypeOfMobileDevice.Tablet : DeviceTypeDetectorCommon.GetPhoneType(aspect);
}

/// <summary>Returns the system's safe area. On small screens without one, leaves room for the status bar.</summary>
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
