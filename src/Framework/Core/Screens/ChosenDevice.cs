namespace Twinsight.Framework.Core;

/// <summary>The devices that screens can be laid out for: a tablet in landscape, a tablet in portrait ("upright"), or a phone.</summary>
public enum DeviceForm { Tablet, Upright, Phone }

/// <summary>Reports a fixed type of device, whatever the real screen is.</summary>
public sealed class ChosenDevice : IDeviceTypeDetector
{
    private readonly ScreenUtils.TypeOfMobileDevice _type;

    private ChosenDevice(ScreenUtils.TypeOfMobileDevice type) => _type = type;

    /// <summary>Sets the device for all elements that are created from now on.</summary>
    public static void Use(DeviceForm form) =>
        ScreenUtils.DeviceTypeDetector = new ChosenDevice(
            form == DeviceForm.Phone ? ScreenUtils.TypeOfMobileDevice.Phone : ScreenUtils.TypeOfMobileDevice.Tablet);

    public ScreenUtils.TypeOfMobileDevice GetDeviceType(float aspect) => _type;
}
