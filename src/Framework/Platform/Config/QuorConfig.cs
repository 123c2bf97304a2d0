using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Framework.Platform;

/// <summary>Provides the remote values that the game's servers have set for this player.</summary>
public interface IConfigController
{
    /// <summary>Raised each time values have been received.</summary>
    event Action? ConfigUpdated;

    /// <summary>Whether the values were requested; they may not have arrived yet.</summary>
    bool IsInitialized { get; }

    void Initialize(IJsonProvider jsonProvider, bool isLogs);

    /// <summary>Returns a value, or the default if it doesn't exist or has another type.</summary>
    T GetConfigValue<T>(string configParamName, T defaultValue);

    bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value);

    /// <summary>Whether values have been received.</summary>
    bool IsConfigLoaded();

    /// <summary>Returns all values as JSON; null if there are none.</summary>
    string? GetParamDictionaryJson();
}

/// <summary>Provides the game's remote values. Call <see cref="Initialize"/> first.</summary>
public sealed class QuorConfig : IConfigController
{
    private IConfigController? _config;

    public event Action? ConfigUpdated;

    public bool IsInitialized => _config?.IsInitialized == true;

    private IConfigController Implementation =>
        _config ?? throw new InvalidOperationException("The remote values can't be read yet: call Initialize first.");

    public void Initialize(IJsonProvider jsonProvider, bool isLogs)
    {
        if (_config != null) return;
        var config = _config = new ConfigControllerAndroid_v3_16();
        config.ConfigUpdated += () => ConfigUpdated?.Invoke();
        QuorAppInfo.RunWhenAllowed(() => config.Initialize(jsonProvider, isLogs));
    }

    public T GetConfigValue<T>(string configParamName, T defaultValue) => Implementation.GetConfigValue(configParamName, defaultValue);

    public bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value) => Implementation.TryGetValue(key, out value);

    public bool IsConfigLoaded() => Implementation.IsConfigLoaded();

    public string? GetParamDictionaryJson() => Implementation.GetParamDictionaryJson();

    /// <summary>Overrides remote values at once and until the next start, for testing. Values that are not in the JSON stay the same.</summary>
    /// <param name="json">A JSON object with the values to change.</param>
    /// <exception cref="JsonException">The text is not a JSON object.</exception>
    public void SetMockConfig(string json)
    {
        var all = Read(GetParamDictionaryJson() ?? "{}");
        foreach (var (name, value) in Read(json)) all[name] = value?.DeepClone();
        QuorDispatcherAndroid.OnMessage("EConfigReceived", JsonSerializer.Serialize(new { config = all.ToJsonString() }));

        static JsonObject Read(string text) => JsonNode.Parse(text) as JsonObject ?? throw new JsonException("The text isn't a JSON object.");
    }
}
