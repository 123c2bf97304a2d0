using System.Text;
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Sends events and crash information through one type of device.</summary>
public interface IAnalytics
{
    /// <summary>Adds a parameter to all events sent from now on.</summary>
    void SetCommonParam(string key, string value);

    void RemoveCommonParam(string key);

    /// <summary>Sends an event. With consent parameters, the device sends its own parameters instead of the JSON.</summary>
    void SendEvent(string eventId, string json, bool withConsentParams);

    /// <summary>Starts the JSON of an event; finish it with <see cref="CompleteBuilder"/>.</summary>
    StringBuilder CreateBuilder(string eventId);

    void CompleteBuilder(StringBuilder builder);

    void SendEvent(string eventId, IReadOnlyDictionary<string, object?>? args);

    void LogToFirebase(string log);

    void SetFirebaseCustomValue(string key, string value);
}

/// <summary>Sends events and crash information through the device's modules.</summary>
public sealed class AnalyticsAndroid : IAnalytics
{
    private readonly NativeModule _nativeClass = GetClass(AndroidModule.Analytics);

    public void SetCommonParam(string key, string value) => _nativeClass.Call("AnalyticsSetProperty", key, value);

    public void RemoveCommonParam(string key) => _nativeClass.Call("AnalyticsRemoveProperty", key);

    public void SendEvent(string eventId, string json, bool withConsentParams)
    {
        if (withConsentParams) CallStatic(AndroidModule.Consent, "SendEventWithConsentParams", eventId);
        else _nativeClass.Call("AnalyticsSendEvent", eventId, json);
    }

    public StringBuilder CreateBuilder(string eventId) => new("{");

    public void CompleteBuilder(StringBuilder builder) => builder.Append('}');

    public void SendEvent(string eventId, IReadOnlyDictionary<string, object?>? args)
    {
        var json = CreateBuilder(eventId);
        bool isFirst = true;
        foreach (var (key, value) in args ?? new Dictionary<string, object?>())
        {
            if (!isFirst) json.Append(',');
            isFirst = false;
            EventJson.Append(json, key, value);
        }
        CompleteBuilder(json);
        SendEvent(eventId, json.ToString(), false);
    }

    public void LogToFirebase(string log) => CallStatic(AndroidModule.Crashlytics, "LogToFirebase", log);

    public void SetFirebaseCustomValue(string key, string value) => CallStatic(AndroidModule.Crashlytics, "SetFirebaseCustomValue", key, value);
}

/// <summary>Sends messages and exceptions to the crash reporter.</summary>
public static class CrashlyticsHelper
{
    public static void AddLog(string message) => CallStatic(AndroidModule.LumenUtils, "LogLumenMessage", message);

    /// <summary>Reports an exception without throwing it.</summary>
    public static void ThrowException(string message) => CallStatic(AndroidModule.LumenUtils, "LogLumenException", new Exception(message));
}
