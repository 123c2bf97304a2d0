using System.Text;

namespace Twinsight.Framework.Platform;

/// <summary>Sends events and crash notes to one kind of device.</summary>
public interface IAnalytics
{
    /// <summary>Adds a value to every event from now on.</summary>
    void SetCommonParam(string key, string value);

    void RemoveCommonParam(string key);

    /// <summary>Sends an event; with consent parameters the device adds its own in place of the JSON.</summary>
    void SendEvent(string eventId, string json, bool withConsentParams);

    /// <summary>Begins the JSON of an event.</summary>
    StringBuilder CreateBuilder(string eventId);

    void CompleteBuilder(StringBuilder builder);

    void SendEvent(string eventId, IReadOnlyDictionary<string, object?>? args);

    void LogToFirebase(string log);

    void SetFirebaseCustomValue(string key, string value);
}
