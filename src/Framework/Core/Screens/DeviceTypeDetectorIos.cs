using static Twinsight.Framework.Core.ScreenUtils;

namespace Twinsight.Framework.Core;

/// <summary>Tells the kind by the device's model name.</summary>
public sealed class DeviceTypeDetectorIos(string model) : IDeviceTypeDetector
{
    public TypeOfMobileDevice GetDeviceType(float aspect) =>
        model.Contains("iPad", StringComparison.Ordinal) ? TypeOfMobileDevice.Tablet : DeviceTypeDetectorCommon.PhoneOf(aspect);
}
