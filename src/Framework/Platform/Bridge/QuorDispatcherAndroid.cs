using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Hands every message of the device's modules to everybody who listens, and knows the modules' version.</summary>
/// <remarks>Listeners are called on the thread that brings the message, one after the other, under one lock.</remarks>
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

    /// <summary>Tells the modules where their messages go, once.</summary>
    public static void Initialize()
    {
        var state = Current;
        if (state.IsInitialized) return;
        state.IsInitialized = true;
        var handler = new JavaMessageHandler();
        // The modules expect the word as it is written here, not JSON's own.
        if (IsAtLeast(V3_16)) QuorNativeAndroid.CallStatic(AndroidModule.LumenPlugin, "LumenInit", """{"logs":False}""", handler);
        else if (IsAtLeast(V3_12)) QuorNativeAndroid.CallStatic(AndroidModule.LumenPlugin, "RegisterMessageHandler", handler);
        else NativeSide.Current.Find(OlderMessages).Call("registerMessageHandler", handler);
    }

    /// <summary>Adds a listener, which gets each message's name and data; one that is there already stays the only one.</summary>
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

    /// <summary>Delivers a message. What a listener throws goes back to the sender, and the later listeners miss the message.</summary>
    public static void OnMessage(string methodName, string data)
    {
        var listeners = Current.Listeners;
        lock (listeners)
        {
            // A listener may come or go during the round.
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
            // Old devices have no plug-in that could answer.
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

/// <summary>What the device's modules are given to send their messages to.</summary>
public sealed class JavaMessageHandler
{
    public void OnMessage(string message, string data) => QuorDispatcherAndroid.OnMessage(message, data);
}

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

/// <summary>The data of the messages that tell a state.</summary>
/// <param name="state">The name of the state, as its enumeration writes it.</param>
public sealed record StateMessage(string? state);
