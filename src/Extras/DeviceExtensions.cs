namespace Twinsight.Framework.Platform;

/// <summary>Additional calls to the device's modules and to the main thread.</summary>
public static class DeviceExtensions
{
    extension(QuorvaneAnalytics)
    {
        public static void RemoveCommonParam(string key) => QuorvaneAnalytics.Implementation.RemoveCommonParam(key);

        public static void SetFirebaseCustomValue(string key, string value) => QuorvaneAnalytics.Implementation.SetFirebaseCustomValue(key, value);

        public static void LogToFirebase(string log) => QuorvaneAnalytics.Implementation.LogToFirebase(log);
    }

    extension(QuorAbController tests)
    {
        /// <summary>The player's group in every A/B test; empty if the player has none.</summary>
        public IReadOnlyDictionary<string, string> TestsAndGroups =>
            tests.GetMockGroups().Keys.ToDictionary(static test => test, test => tests.GetGroup(test) ?? "");
    }

    extension(EPrivacyFactory)
    {
        public static IEPrivacyImplementation GetImplementation(Action<EPrivacyState> callback) => EPrivacyFactory.GetAndroid(callback);
    }

    /// <inheritdoc cref="LumenMainThreadDispatcher.EnqueueStatic"/>
    public static void Enqueue(this LumenMainThreadDispatcher _, Action? action) => LumenMainThreadDispatcher.EnqueueStatic(action);
}
