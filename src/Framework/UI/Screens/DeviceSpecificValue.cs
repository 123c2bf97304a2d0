namespace Twinsight.Framework.UI.Screens;

/// <summary>A measure that depends on the device: one for phones, and one for tablets for each way of holding them.</summary>
public class DeviceSpecificValue<T>(T phone, T tabletPortrait, T tabletLandscape)
{
    /// <summary>The one of this moment; to be read again after a turn of the screen.</summary>
    public T Value => !ScreenUtils.IsTablet ? phone : ScreenUtils.IsLandscape ? tabletLandscape : tabletPortrait;
}
