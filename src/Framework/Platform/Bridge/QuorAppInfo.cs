using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Detects whether the program or the device's modules were updated since the last run, and tells when the modules can be called.</summary>
public static class QuorAppInfo
{
    private const string InfoKey = "InternalAppInfo";

    private static readonly PerApp<State> Known = new();

    private static State Current => Known.Value ??= new State();

    public static bool IsInitialized => Current.Info != null;

    public static InternalAppInfo Info => Load().Info ?? new InternalAppInfo();

    public static string ModuleVersion => QuorDispatcherAndroid.ModuleVersion;

    public static string? PreviousAppVersion => Load().PreviousAppVersion;

    public static string? PreviousModuleVersion => Load().PreviousModuleVersion;

    /// <summary>Whether the program was updated since the last run; also true in the first run.</summary>
    public static bool IsAppVersionChanged => Load().IsAppVersionChanged;

    public static bool IsModuleVersionChanged => Load().IsModuleVersionChanged;

    public static bool IsModuleInitialized => Current.ModuleInitialized.HasHappened;

    /// <summary>Whether the modules can be called. After an update of the program, this requires that they are initialized.</summary>
    public static bool AllowRequests => !IsAppVersionChanged || IsModuleInitialized;

    /// <summary>Calls the action as soon as the modules can be called.</summary>
    public static void RunWhenAllowed(Action request)
    {
        if (AllowRequests) request();
        else Current.ModuleInitialized.Then(request);
    }

    public static void SetModuleInitialized() => Current.ModuleInitialized.Raise();

    private static State Load()
    {
        var state = Current;
        if (state.Info != null) return state;
        var info = state.Info = Read(App.Current.Preferences.GetText(InfoKey));
        // The keys are saved, so they need a hash that is the same in every run.
        state.IsAppVersionChanged = info.Update(LegacyStringHash.Compute("version"), ApplicationUtils.Version, out state.PreviousAppVersion);
        state.IsModuleVersionChanged = info.Update(LegacyStringHash.Compute("ModuleVersion"), ModuleVersion, out state.PreviousModuleVersion);
        if (state.IsAppVersionChanged || state.IsModuleVersionChanged)
            App.Current.Preferences.SetText(InfoKey, JsonSerializer.Serialize(info, JsonFormat.Standard));
        return state;
    }

    private static InternalAppInfo Read(string saved)
    {
        if (saved.Length == 0) return new InternalAppInfo();
        try
        {
            if (JsonSerializer.Deserialize<InternalAppInfo>(saved, JsonFormat.Standard) is { } info) return info;
        }
        catch (JsonException)
        {
        }
        Log.Warn("The versions of the last run can't be read; this run counts as the first one.");
        return new InternalAppInfo();
    }

    private sealed class State
    {
        public InternalAppInfo? Info;
        public string? PreviousAppVersion, PreviousModuleVersion;
        public bool IsAppVersionChanged, IsModuleVersionChanged;

        public OneTimeEvent ModuleInitialized { get; } = new();
    }
}

/// <summary>A saved version number.</summary>
public sealed class AppInfoEntry
{
    /// <summary>The hash of the entry's name.</summary>
    public int Key;

    public string? Value;
}

/// <summary>The saved version numbers of the last run.</summary>
public sealed class InternalAppInfo
{
    public List<AppInfoEntry> _entries = [];

    /// <summary>Saves a value. Returns whether it has changed, and the old value in <paramref name="old"/>.</summary>
    internal bool Update(int key, string value, out string? old)
    {
        var entry = _entries.Find(e => e.Key == key);
        if (entry == null) _entries.Add(entry = new AppInfoEntry { Key = key });
        old = entry.Value;
        entry.Value = value;
        return old != value;
    }
}
