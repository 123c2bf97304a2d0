using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Information about the device that is available before anything is initialized.</summary>
public interface IQuorStaticUtils
{
    bool IsDarkMode();

    float GetDeviceScale();

    string GetLaunchParametersJson();
}

/// <summary>The device's dark mode, its screen scale, and the program's launch parameters.</summary>
public static class QuorStaticUtils
{
    public static IQuorStaticUtils Implementation { get; set; } = new QuorStaticUtilsAndroid();

    public static bool IsDarkMode() => Implementation.IsDarkMode();

    public static float GetDeviceScale() => Implementation.GetDeviceScale();

    public static string GetLaunchParametersJson() => Implementation.GetLaunchParametersJson();

    public static Dictionary<string, object> GetLaunchParametersDictionary() =>
        NativeMessage.Read<Dictionary<string, object>>(GetLaunchParametersJson()) ?? [];
}

/// <summary>Reads the values from the device's utility module.</summary>
public sealed class QuorStaticUtilsAndroid : IQuorStaticUtils
{
    private enum Methods { NativeIsDarkMode, NativeGetDeviceScale, GetLaunchParameters }

    public bool IsDarkMode() => CallStatic<bool>(AndroidModule.QuorUtils, Methods.NativeIsDarkMode);

    public float GetDeviceScale() => CallStatic<float>(AndroidModule.QuorUtils, Methods.NativeGetDeviceScale);

    public string GetLaunchParametersJson() => CallStatic<string>(AndroidModule.QuorUtils, Methods.GetLaunchParameters);
}
