namespace Twinsight.Framework.Platform;

/// <summary>What a device can tell before anything is set up.</summary>
public interface IQuorStaticUtils
{
    bool IsDarkMode();

    float GetDeviceScale();

    string GetLaunchParametersJson();
}
