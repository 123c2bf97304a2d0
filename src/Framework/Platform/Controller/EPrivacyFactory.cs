namespace Twinsight.Framework.Platform;

/// <summary>Makes the device's side of the privacy notice.</summary>
public static class EPrivacyFactory
{
    public static IEPrivacyImplementation GetImplementation(Action<EPrivacyState> callback) => GetAndroid(callback);

    public static IEPrivacyImplementation GetAndroid(Action<EPrivacyState> callback) => new EPrivacyAndroid(callback);
}
