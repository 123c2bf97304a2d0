using static Twinsight.Framework.Core.ScreenUtils;

namespace Twinsight.Framework.Core;

/// <summary>Tells the modules which of their interfaces to show.</summary>
public interface IDeviceTypeProvider
{
    bool IsTablet();
}

/// <summary>Tells the kind of a screen.</summary>
public interface IDeviceTypeDetector
{
    /// <param name="aspect">The long side over the short one.</param>
    ScreenUtils.TypeOfMobileDevice GetDeviceType(float aspect);
}

/// <summary>Goes by the screen that the program is on.</summary>
public sealed class DeviceTypeProvider : IDeviceTypeProvider
{
    public bool IsTablet() => (ScreenUtils.DeviceType & ScreenUtils.TypeOfMobileDevice.Tablet) != 0;
}

/// <summary>Tells the kind by the screen's shape and size: what is not narrow, or is large, is a tablet.</summary>
public sealed class DeviceTypeDetectorCommon : IDeviceTypeDetector
{
    private const float TabletAspect = 1.5f;
    private const float TabletInches = 7.8f;

    public TypeOfMobileDevice GetDeviceType(float aspect)
    {
        // An unknown density of 0 makes the diagonal infinite.
        float inches = App.Current.Screen.Size.Length() / DotsPerInch;
        return aspect <= TabletAspect || inches >= TabletInches ? TypeOfMobileDevice.Tablet : PhoneOf(aspect);
    }

    /// <summary>The kind of phone, from the longest screens to the shortest.</summary>
    internal static TypeOfMobileDevice PhoneOf(float aspect) => aspect switch
    {
        > 1.9f => TypeOfMobileDevice.PhoneX,
        // In double precision, so that 16:9 stays below.
        _ when aspect > 1.778 => TypeOfMobileDevice.Phone,
        _ => TypeOfMobileDevice.Phone5,
    };
}
