/*
 * Keeps the latest remote values as a parsed JSON document and converts single values on request.
 * Initialize registers OnMessage and then starts the device's module. Each "EConfigReceived"
 * message is parsed twice, replaces the document and raises ConfigUpdated. Until values arrive,
 * lookups fail and GetConfigValue returns the caller's default.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Reads the remote values from the device's module, which sends them as a JSON string inside JSON.</summary>
public sealed class ConfigControllerAndroid_v3_16 : IConfigController
{
    private IJsonProvider _jsonProvider = new RuntimeJsonProvider();
    // Always replaced as a whole, so that other threads see either the old or the new values.
    private volatile JsonDocument? _config;
    /// <summary>
    /// Tells that an answer has arrived, not that there are values: it is also set after empty or
    /// unreadable data.
    /// </summary>
    private volatile bool _isConfigUpdated;

    public event Action? ConfigUpdated;

    public bool IsInitialized { get; private set; }

    public void Initialize(IJsonProvider jsonProvider, bool isLogs)
    {
        if (IsInitialized) return;
        _jsonProvider = jsonProvider;
        // The provider and the listener must be in place before ConfigInit, because an answer may
        // arrive during that call.
        QuorDispatcherAndroid.RegisterListener(OnMessage);
        QuorNativeAndroid.CallStatic(AndroidModule.Config, "ConfigInit");
        IsInitialized = true;
    }

    public T GetConfigValue<T>(string configParamName, T defaultValue) => TryGetValue<T>(configParamName, out var value) ? value : defaultValue;

    public bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value)
    {
        value = default;
        // The local copy keeps one document for the whole lookup, even if a message replaces the
        // field meanwhile.
        if (_config is not { } config || !config.RootElement.TryGetProperty(key, out var parameter)) return false;
        try
        {
            value = parameter.ValueKind == JsonValueKind.Object ? _jsonProvider.FromJson<T>(parameter.GetRawText()) : Convert<T>(parameter);
            return value != null;
        }
        catch (Exception e) when (e is JsonException or FormatException or OverflowException or InvalidCastException)
        {
            return false;
        }
    }

    public bool IsConfigLoaded() => _isConfigUpdated;

    public string? GetParamDictionaryJson() => _config?.RootElement.GetRawText();

    /// <summary>Converts a value. Numbers and bools can also be written as strings.</summary>
    private static T Convert<T>(JsonElement parameter)
    {
        // A number requested as a string keeps its JSON spelling, so 1.50 stays "1.50". Arrays and
        // null throw, which TryGetValue reports as false.
        object value = parameter.ValueKind switch
        {
            JsonValueKind.True or JsonValueKind.False => parameter.GetBoolean(),
            JsonValueKind.Number when typeof(T) != typeof(string) => parameter.GetDouble(),
            JsonValueKind.Number or JsonValueKind.String => parameter.ToString(),
            _ => throw new FormatException(),
        };
        // Converting to an integer rounds halves to the even neighbor: 2.5 becomes 2 and 3.5
        // becomes 4.
        return (T)System.Convert.ChangeType(value, typeof(T), CultureInfo.InvariantCulture);
    }

    private void OnMessage(string message, string data)
    {
        if (message != "EConfigReceived") return;
        try
        {
            // Empty data clears the values, while the JSON literal null leaves the previous ones
            // in place.
            if (data.Length == 0) _config = null;
            else if (NativeMessage.Read<ReceivedConfig>(data) is { } received) _config = Parse(received.config);
        }
        catch (JsonException e)
        {
            _config = null;
            Log.Warn($"The remote values can't be read, so the game uses its default values: {e.Message}");
        }
        // Set before the event, so that handlers already see IsConfigLoaded as true.
        _isConfigUpdated = true;
        ConfigUpdated?.Invoke();
    }

    private static JsonDocument Parse(string? config)
    {
        var parameters = JsonDocument.Parse(config ?? "");
        // Other kinds, such as [1], are rejected here because TryGetProperty would throw an
        // InvalidOperationException, which TryGetValue doesn't catch.
        return parameters.RootElement.ValueKind == JsonValueKind.Object ? parameters : throw new JsonException("The remote values aren't a JSON object.");
    }

    /// <param name="config">A JSON object as text.</param>
    private sealed record ReceivedConfig(string? config);
}
