using System.Text.RegularExpressions;

namespace Twinsight.Framework.Platform;

/// <summary>Calls methods of the device's modules by name.</summary>
/// <remarks>Method names can also be given as enum values. Exceptions of the module are passed on to the caller.</remarks>
public static partial class QuorNativeAndroid
{
    private const string OlderUtilities = "OldLumenUtils";

    private static readonly PerApp<State> Known = new();

    private static State Current => Known.Value ??= new State();

    /// <summary>Returns the device's name for a module.</summary>
    public static string GetModuleType(AndroidModule androidModule) => Enum.IsDefined(androidModule)
        ? Current.Types[(int)androidModule]
        : throw new ArgumentOutOfRangeException(nameof(androidModule), androidModule, null);

    /// <summary>Returns a module. It is looked up once and then cached.</summary>
    public static NativeModule GetClass(AndroidModule androidModule)
    {
        if (!Enum.IsDefined(androidModule)) throw new ArgumentException($"Wrong android module type: {androidModule}");
        return Current.Classes[(int)androidModule] ??= NativeModules.Current.Find(GetModuleType(androidModule));
    }

    public static void CallStatic(AndroidModule module, string method, params object[] arguments) => GetClass(module).Call(method, arguments);

    public static void CallStatic(AndroidModule module, Enum method, params object[] arguments) => CallStatic(module, method.ToString(), arguments);

    public static T CallStatic<T>(AndroidModule module, string method, params object[] arguments) => GetClass(module).Call<T>(method, arguments);

    public static T CallStatic<T>(AndroidModule module, Enum method, params object[] arguments) => CallStatic<T>(module, method.ToString(), arguments);

    /// <summary>Returns the version number from a module's description of itself, or the whole description if it contains no number.</summary>
    public static string GetModuleVersion(AndroidModule module)
    {
        var answer = CallStatic<string>(module, nameof(GetModuleVersion));
        var number = VersionNumber().Match(answer);
        return number.Success ? number.Value : answer;
    }

    /// <summary>Switches to the name that the plug-in module has on old devices.</summary>
    internal static void UseOlderUtilities()
    {
        Current.Types[(int)AndroidModule.LumenPlugin] = OlderUtilities;
        Current.Classes[(int)AndroidModule.LumenPlugin] = null;
    }

    [GeneratedRegex(@"\d{1,2}\.\d{1,2}(\.\d{1,3})?")]
    private static partial Regex VersionNumber();

    private sealed class State
    {
        public readonly string[] Types = Enum.GetNames<AndroidModule>();
        public readonly NativeModule?[] Classes = new NativeModule?[Enum.GetValues<AndroidModule>().Length];
    }
}

/// <summary>The device's modules that the game uses.</summary>
public enum AndroidModule
{
    Lifecycle,
    Consent,
    Ads,
    Ab,
    Analytics,
    Rate,
    LumenUtils,
    CrossPromo,
    Config,
    LumenPlugin,
    Id,
    Stability,
    QuorUtils,
    Crashlytics,
}
