namespace Twinsight.Framework.Core;

/// <summary>Tells the kind of a screen.</summary>
public interface IDeviceTypeDetector
{
    /// <param name="aspect">The long side over the short one.</param>
    ScreenUtils.TypeOfMobileDevice GetDeviceType(float aspect);
}
