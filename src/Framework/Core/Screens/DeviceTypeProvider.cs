using static Twinsight.Framework.Core.ScreenUtils;

namespace Twinsight.Framework.Core;

/// <summary>Tells the modules whether to show their tablet interface.</summary>
public interface IDeviceTypeProvider
{
    bool IsTablet();
}

/// <summary>Determines the device type of a screen.</summary>
public interface IDeviceTypeDetector
{
    /// <param name="aspect">The length of the long side divided by the short side.</param>
    ScreenUtils.TypeOfMobileDevice GetDeviceType(float aspect);
}

/// <summary>Reports the device type of the current screen.</summary>
public sealed class DeviceTypeProvider : IDeviceTypeProvider
{
    public bool IsTablet() => (ScreenUtils.DeviceType & ScreenUtils.TypeOfMobileDevice.Tablet) != 0;
}

/// <summary>Determines the device type from the screen: large screens and those with an aspect ratio up to 3:2 are tablets, all others phones.</summary>
public sealed class DeviceTypeDetectorCommon : IDeviceTypeDetector
{
    private const float TabletAspect = 1.5f;
    private const float TabletInches = 7.8f;

    public TypeOfMobileDevice GetDeviceType(float aspect)
    {
        // If the density is unknown (0), the diagonal is infinite and the screen counts as a tablet.
        float inches = App.Current.Screen.Size.Length() / DotsPerInch;
        return aspect <= TabletAspect || inches >= TabletInches ? TypeOfMobileDevice.Tablet : GetPhoneType(aspect);
    }

    /// <summary>Returns the type of phone for an aspect ratio.</summary>
    internal static TypeOfMobileDevice GetPhoneType(float aspect) => aspect switch
    {
        > 1.9f => TypeOfMobileDevice.PhoneX,
        // Compared as double, so that a float of 16:9 stays below the limit.
        _ when aspect > 1.778 => TypeOfMobileDevice.Phone,
        _ => TypeOfMobileDevice.Phone5,
    };
}
