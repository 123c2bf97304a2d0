using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Framework.Platform;

/// <summary>Provides the remote parameters that the game's servers have set for this player.</summary>
public interface IConfigController
{
    /// <summary>Raised each time parameters have been received.</summary>
    event Action? ConfigUpdated;

    /// <summary>Whether the parameters were requested; they may not have arrived yet.</summary>
    bool IsInitialized { get; }

    void Initialize(IJsonProvider jsonProvider, bool isLogs);

    /// <summary>Returns a parameter, or the default if it doesn't exist or has another type.</summary>
    T GetConfigValue<T>(string configParamName, T defaultValue);

    bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value);

    /// <summary>Whether parameters have been received.</summary>
    bool IsConfigLoaded();

    /// <summary>Returns all parameters as JSON; null if there are none.</summary>
    string? GetParamDictionaryJson();
}

/// <summary>Provides the game's remote parameters. Call <see cref="Initialize"/> first.</summary>
public sealed class QuorConfig : IConfigController
{
    private IConfigController? _config;

    public event Action? ConfigUpdated;

    public bool IsInitialized => _config?.IsInitialized == true;

    private IConfigController Implementation =>
        _config ?? throw new InvalidOperationException("The remote parameters can't be read yet: call Initialize first.");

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

    /// <summary>Overrides remote parameters until the next start, for testing. Parameters that are not in the JSON keep their values.</summary>
    /// <param name="json">A JSON object with the parameters to change.</param>
    /// <exception cref="JsonException">The text is not a JSON object.</exception>
    public void SetMockConfig(string json)
    {
        var all = Read(GetParamDictionaryJson() ?? "{}");
        foreach (var (name, value) in Read(json)) all[name] = value?.DeepClone();
        NativeSide.Current.Send("EConfigReceived", JsonSerializer.Serialize(new { config = all.ToJsonString() }));

        static JsonObject Read(string text) => JsonNode.Parse(text) as JsonObject ?? throw new JsonException("The parameters aren't a JSON object.");
    }
}
