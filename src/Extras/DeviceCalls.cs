/*
 * Forwards each call unchanged to the analytics implementation, the privacy factory or the
 * main-thread dispatcher. It keeps no state and checks no arguments, so a failure in the target
 * reaches the caller directly.
 */
namespace Twinsight.Framework.Platform;

/// <summary>Further calls to the device's modules, and to the thread on which they are answered.</summary>
public static class DeviceCalls
{
    extension(QuorvaneAnalytics)
    {
        public static void RemoveCommonParam(string key) => QuorvaneAnalytics.Implementation.RemoveCommonParam(key);

        public static void SetFirebaseCustomValue(string key, string value) => QuorvaneAnalytics.Implementation.SetFirebaseCustomValue(key, value);

        public static void LogToFirebase(string log) => QuorvaneAnalytics.Implementation.LogToFirebase(log);
    }

    extension(EPrivacyFactory)
    {
        // Takes the Android variant without checking the platform; the callback is only passed on,
        // not invoked here.
        public static IEPrivacyImplementation GetImplementation(Action<EPrivacyState> callback) => EPrivacyFactory.GetAndroid(callback);
    }

    /// <inheritdoc cref="LumenMainThreadDispatcher.EnqueueStatic"/>
    public static void Enqueue(this LumenMainThreadDispatcher _, Action? action) => LumenMainThreadDispatcher.EnqueueStatic(action);
}
