using System.Text.RegularExpressions;

namespace Twinsight.Framework.Platform;

/// <summary>Calls the device's modules by their names and the names of their methods.</summary>
/// <remarks>A method may be named by the member of an enumeration too. What a call throws reaches the caller.</remarks>
public static partial class QuorNativeAndroid
{
    private const string OlderUtilities = "OldLumenUtils";

    private static readonly PerApp<State> Known = new();

    private static State Current => Known.Value ??= new State();

    /// <summary>The name under which the device knows a module.</summary>
    public static string GetModuleType(AndroidModule androidModule) => Enum.IsDefined(androidModule)
        ? Current.Types[(int)androidModule]
        : throw new ArgumentOutOfRangeException(nameof(androidModule), androidModule, null);

    /// <summary>The module itself, looked up once.</summary>
    public static NativeModule GetClass(AndroidModule androidModule)
    {
        if (!Enum.IsDefined(androidModule)) throw new ArgumentException($"Wrong android module type: {androidModule}");
        return Current.Classes[(int)androidModule] ??= NativeSide.Current.Find(GetModuleType(androidModule));
    }

    public static void CallStatic(AndroidModule module, string method, params object[] arguments) => GetClass(module).Call(method, arguments);

    public static void CallStatic(AndroidModule module, Enum method, params object[] arguments) => CallStatic(module, method.ToString(), arguments);

    public static T CallStatic<T>(AndroidModule module, string method, params object[] arguments) => GetClass(module).Call<T>(method, arguments);

    public static T CallStatic<T>(AndroidModule module, Enum method, params object[] arguments) => CallStatic<T>(module, method.ToString(), arguments);

    /// <summary>The version number within a module's own words about it; all of them when there is no number.</summary>
    public static string GetModuleVersion(AndroidModule module)
    {
        var answer = CallStatic<string>(module, nameof(GetModuleVersion));
        var number = VersionNumber().Match(answer);
        return number.Success ? number.Value : answer;
    }

    /// <summary>Calls the plug-in by the name that it had in old devices from now on.</summary>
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

/// <summary>The modules of the device that the game calls.</summary>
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
