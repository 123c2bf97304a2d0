/*
 * Forwards each query to the device's QuorUtils module by a static call and keeps no result, so
 * every read asks the device again; the enum members say which method is meant.
 */
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Asks the device's utilities.</summary>
public sealed class QuorStaticUtilsAndroid : IQuorStaticUtils
{
    private enum Methods { NativeIsDarkMode, NativeGetDeviceScale, GetLaunchParameters }

    public bool IsDarkMode() => CallStatic<bool>(AndroidModule.QuorUtils, Methods.NativeIsDarkMode);

    public float GetDeviceScale() => CallStatic<float>(AndroidModule.QuorUtils, Methods.NativeGetDeviceScale);

    public string GetLaunchParametersJson() => CallStatic<string>(AndroidModule.QuorUtils, Methods.GetLaunchParameters);
}
