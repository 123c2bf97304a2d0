using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Forwards the messages of the device's modules to all listeners, and provides the version of the modules.</summary>
/// <remarks>Listeners are called one after the other, on the thread that sent the message and while a lock is held.</remarks>
public static class QuorDispatcherAndroid
{
    public const string V3_12 = "3.12";
    public const string V3_16 = "3.16";
    public const string V4_2_2 = "4.2.2";
    public const string V4_5_0 = "4.5.0";
    public const string V4_12 = "4.12";
    public const string V4_12_1 = "4.12.1";
    public const string V4_16 = "4.16";
    public const string V4_17 = "4.17";
    public const string V4_18 = "4.18";

    private const string OlderMessages = "OldMessages";

    private static readonly PerApp<State> Known = new();

    private static State Current => Known.Value ??= new State();

    public static bool IsInitialized => Current.IsInitialized;

    public static string ModuleVersion
    {
        get
        {
            var state = Current;
            if (state.ModuleVersion.Length == 0) state.ModuleVersion = AskVersion();
            return state.ModuleVersion;
        }
    }

    public static bool IsAtLeast(string version) => ApplicationUtils.CompareVersions(ModuleVersion, version) <= 0;

    /// <summary>Registers the message handler with the modules. Further calls have no effect.</summary>
    public static void Initialize()
    {
        var state = Current;
        if (state.IsInitialized) return;
        state.IsInitialized = true;
        var handler = new JavaMessageHandler();
        // The modules expect "False" with a capital letter, which is not valid JSON.
        if (IsAtLeast(V3_16)) QuorNativeAndroid.CallStatic(AndroidModule.LumenPlugin, "LumenInit", """{"logs":False}""", handler);
        else if (IsAtLeast(V3_12)) QuorNativeAndroid.CallStatic(AndroidModule.LumenPlugin, "RegisterMessageHandler", handler);
        else NativeModules.Current.Find(OlderMessages).Call("registerMessageHandler", handler);
    }

    /// <summary>Adds a listener for all messages; it receives their name and data. Adding the same listener twice has no effect.</summary>
    public static void RegisterListener(Action<string, string> listener)
    {
        Initialize();
        var state = Current;
        lock (state.Listeners)
            if (!state.Listeners.Contains(listener)) state.Listeners.Add(listener);
    }

    public static void UnregisterListener(Action<string, string> listener)
    {
        Initialize();
        var state = Current;
        lock (state.Listeners) state.Listeners.Remove(listener);
    }

    /// <summary>Sends a message to all listeners. If a listener throws, the exception goes to the sender and the remaining listeners are skipped.</summary>
    public static void OnMessage(string methodName, string data)
    {
        var listeners = Current.Listeners;
        lock (listeners)
        {
            // A listener can add or remove listeners during this loop, so don't use foreach.
            for (int i = 0; i < listeners.Count; i++) listeners[i](methodName, data);
        }
    }

    private static string AskVersion()
    {
        try
        {
            return QuorNativeAndroid.GetModuleVersion(AndroidModule.LumenPlugin);
        }
        catch (Exception)
        {
            // Old devices don't have the plug-in module.
            QuorNativeAndroid.UseOlderUtilities();
            return QuorNativeAndroid.GetModuleVersion(AndroidModule.Ads);
        }
    }

    private sealed class State
    {
        public readonly List<Action<string, string>> Listeners = [];
        public bool IsInitialized;
        public string ModuleVersion = "";
    }
}

/// <summary>The object that the device's modules send their messages to.</summary>
public sealed class JavaMessageHandler
{
    public void OnMessage(string message, string data) => QuorDispatcherAndroid.OnMessage(message, data);
}

/// <summary>Parses the names and data of messages from the device's modules.</summary>
internal static class NativeMessage
{
    /// <summary>Finds the enum member with exactly this name. Unlike Enum.TryParse, it doesn't accept numbers or lists of names.</summary>
    public static bool TryName<T>(string? text, out T member) where T : struct, Enum
    {
        member = default;
        return text != null && Enum.GetNames<T>().Contains(text) && Enum.TryParse(text, out member);
    }

    /// <summary>Reads the state from a message's data.</summary>
    public static bool TryState<T>(string data, out T state) where T : struct, Enum => TryName(Read<StateMessage>(data)?.state, out state);

    public static T? Read<T>(string data) where T : class => JsonSerializer.Deserialize<T>(data, JsonFormat.Standard);
}

/// <summary>The data of messages that report a state.</summary>
/// <param name="state">The name of the state's enum member.</param>
public sealed record StateMessage(string? state);
