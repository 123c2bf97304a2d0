namespace Twinsight.Framework.Core;

/// <summary>Where modules write their debug lines; in this build they go nowhere.</summary>
public static class EDebug
{
    public static void Log(object? message) { }

    public static void LogWarning(object? message) { }

    public static void LogError(object? message) { }

    public static void LogException(Exception exception) { }

    public static void LogD(string tag, object? message) { }

    public static void LogW(string tag, object? message) { }

    public static void LogE(string tag, object? message) { }
}
