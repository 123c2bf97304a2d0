using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Notes what the game finds wrong with itself, for whoever looks into a crash later.</summary>
public static class CrashlyticsHelper
{
    public static void AddLog(string message) => CallStatic(AndroidModule.LumenUtils, "LogLumenMessage", message);

    /// <summary>Reports an exception; none is thrown.</summary>
    public static void ThrowException(string message) => CallStatic(AndroidModule.LumenUtils, "LogLumenException", new Exception(message));
}
