using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Reads the names and the data of the messages that the device's modules send.</summary>
internal static class NativeMessage
{
    /// <summary>The member that is written exactly so. Numbers and lists of names are none, though an enumeration could be read from them.</summary>
    public static bool TryName<T>(string? text, out T member) where T : struct, Enum
    {
        member = default;
        return text != null && Enum.GetNames<T>().Contains(text) && Enum.TryParse(text, out member);
    }

    /// <summary>The state that a message's data names.</summary>
    public static bool TryState<T>(string data, out T state) where T : struct, Enum => TryName(Read<StateMessage>(data)?.state, out state);

    public static T? Read<T>(string data) where T : class => JsonSerializer.Deserialize<T>(data, JsonFormat.Standard);
}
