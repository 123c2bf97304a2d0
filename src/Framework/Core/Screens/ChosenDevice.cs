namespace Twinsight.Framework.Core;

/// <summary>What screens can be made for: a tablet held across or upright, or a phone.</summary>
public enum DeviceForm { Tablet, Upright, Phone }

/// <summary>Makes every screen for one device, whatever it is shown on.</summary>
public sealed class ChosenDevice : IDeviceTypeDetector
{
    private readonly ScreenUtils.TypeOfMobileDevice _type;

    private ChosenDevice(ScreenUtils.TypeOfMobileDevice type) => _type = type;

    /// <summary>Chooses the form of the elements that are built from now on.</summary>
    public static void Use(DeviceForm form) =>
        ScreenUtils.DeviceTypeDetector = new ChosenDevice(
            form == DeviceForm.Phone ? ScreenUtils.TypeOfMobileDevice.Phone : ScreenUtils.TypeOfMobileDevice.Tablet);

    public ScreenUtils.TypeOfMobileDevice GetDeviceType(float aspect) => _type;
}
