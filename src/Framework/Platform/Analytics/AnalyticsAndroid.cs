using System.Text;
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>Sends events and crash notes to the device's modules.</summary>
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
