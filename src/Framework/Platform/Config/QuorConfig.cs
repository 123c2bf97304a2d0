using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Framework.Platform;

/// <summary>Knows what the game's servers say about this player: numbers, switches and texts by name.</summary>
public interface IConfigController
{
    /// <summary>Raised whenever parameters have come.</summary>
    event Action? ConfigUpdated;

    /// <summary>Whether the parameters were asked for; they may still be on their way.</summary>
    bool IsInitialized { get; }

    void Initialize(IJsonProvider jsonProvider, bool isLogs);

    /// <summary>The parameter of that name, or the default when there is none that can be read so.</summary>
    T GetConfigValue<T>(string configParamName, T defaultValue);

    bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value);

    /// <summary>Whether parameters have come.</summary>
    bool IsConfigLoaded();

    /// <summary>All parameters; null when there are none.</summary>
    string? GetParamDictionaryJson();
}

/// <summary>The game's one way to its remote parameters; to be initialised before it is asked.</summary>
public sealed class QuorConfig : IConfigController
{
    private IConfigController? _implementation;

    public event Action? ConfigUpdated;

    public bool IsInitialized => _implementation?.IsInitialized == true;

    private IConfigController Implementation =>
        _implementation ?? throw new InvalidOperationException("The remote parameters can't be read yet: initialise them first.");

    public void Initialize(IJsonProvider jsonProvider, bool isLogs)
    {
        if (_implementation != null) return;
        var device = _implementation = new ConfigControllerAndroid_v3_16();
        device.ConfigUpdated += () => ConfigUpdated?.Invoke();
        QuorAppInfo.WhenAllowed(() => device.Initialize(jsonProvider, isLogs));
    }

    public T GetConfigValue<T>(string configParamName, T defaultValue) => Implementation.GetConfigValue(configParamName, defaultValue);

    public bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value) => Implementation.TryGetValue(key, out value);

    public bool IsConfigLoaded() => Implementation.IsConfigLoaded();

    public string? GetParamDictionaryJson() => Implementation.GetParamDictionaryJson();

    /// <summary>Changes parameters for a maker until the next start, as if the server had sent them. The others stay as they are.</summary>
    /// <param name="json">One object.</param>
    /// <exception cref="JsonException">It is none.</exception>
    public void SetMockConfig(string json)
    {
        var all = Read(GetParamDictionaryJson() ?? "{}");
        foreach (var (name, value) in Read(json)) all[name] = value?.DeepClone();
        NativeSide.Current.Send("EConfigReceived", JsonSerializer.Serialize(new { config = all.ToJsonString() }));

        static JsonObject Read(string text) => JsonNode.Parse(text) as JsonObject ?? throw new JsonException("The parameters are no JSON object.");
    }
}
