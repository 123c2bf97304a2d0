namespace Twinsight.Framework.Core;

/// <summary>Goes by the screen that the program is on.</summary>
public sealed class DeviceTypeProvider : IDeviceTypeProvider
{
    public bool IsTablet() => (ScreenUtils.DeviceType & ScreenUtils.TypeOfMobileDevice.Tablet) != 0;
}
