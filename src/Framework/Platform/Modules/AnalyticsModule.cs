using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Writes the game's events into a log file on this computer, and none while there is no consent.</summary>
internal sealed class AnalyticsModule : NativeModule
{
    private readonly SortedDictionary<string, string> _common = new(StringComparer.Ordinal);

    public AnalyticsModule(ConsentModule consent, LocalLog events)
    {
        Do<string, string>("AnalyticsSendEvent", (name, json) =>
        {
            if (consent.IsGiven) events.Write(_common.Count == 0 ? $"{name} {json}" : $"{name} {json} {JsonSerializer.Serialize(_common)}");
        });
        Do<string, string>("AnalyticsSetProperty", (key, value) => _common[key] = value);
        Do<string>("AnalyticsRemoveProperty", key => _common.Remove(key));
    }
}
