namespace Twinsight.Framework.Platform;

/// <summary>The device's colours, the fineness of its screen, and what the program was started with.</summary>
public static class QuorStaticUtils
{
    public static IQuorStaticUtils Implementation { get; set; } = new QuorStaticUtilsAndroid();

    public static bool IsDarkMode() => Implementation.IsDarkMode();

    public static float GetDeviceScale() => Implementation.GetDeviceScale();

    public static string GetLaunchParametersJson() => Implementation.GetLaunchParametersJson();

    public static Dictionary<string, object> GetLaunchParametersDictionary() =>
        NativeMessage.Read<Dictionary<string, object>>(GetLaunchParametersJson()) ?? [];
}
