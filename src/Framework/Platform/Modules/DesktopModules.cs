/*
 * Builds the set of device modules for a computer and defines the method table through which they
 * are called. Install creates the NativeModules component first, then registers each module under
 * the name that NativeModules.Find looks up. A module fills its table through AddAction and
 * AddFunction; Call then picks the entry by name and argument count, checks the argument types and
 * runs the delegate.
 */
using static Twinsight.Framework.Platform.AndroidModule;

namespace Twinsight.Framework.Platform;

/// <summary>Creates the desktop versions of the modules that a phone would have. Everything they log stays on this computer.</summary>
public static class DesktopModules
{
    /// <summary>
    /// App.Current must be ready, because the logs and several modules read it while they are
    /// constructed. The keys come from nameof, so renaming one of those identifiers also changes
    /// the name by which its module is found.
    /// </summary>
    public static NativeModules Install(PlatformSettings settings, IPlayerPanels panels)
    {
        var nativeModules = NativeModules.Install();
        // Consent and analytics share this instance, and so its lock. A second LocalLog on the
        // same file would have a lock of its own and could collide with this one.
        var events = new LocalLog("events");
        var reports = new LocalLog("reports");
        var consent = new ConsentModule(nativeModules, settings, panels, events);

        nativeModules.Add(nameof(LumenPlugin), new PluginModule(nativeModules));
        nativeModules.Add(nameof(Lifecycle), new LifecycleModule(nativeModules, consent));
        nativeModules.Add(nameof(Consent), consent);
        nativeModules.Add(nameof(Id), new IdModule());
        nativeModules.Add(nameof(QuorUtils), new DeviceModule(nativeModules));
        // Create only one CrashWatch per run: its constructor takes an existing running marker for
        // a crash and then writes its own, so a second one would report a crash that never
        // happened.
        nativeModules.Add(nameof(Ads), new AdsModule(nativeModules, settings, panels, new CrashWatch(nativeModules, reports)));
        nativeModules.Add(nameof(CrossPromo), new CrossPromoModule());
        nativeModules.Add(nameof(Ab), new AbModule(nativeModules, settings));
        nativeModules.Add(nameof(Config), new ConfigModule(nativeModules, settings));
        nativeModules.Add(nameof(Analytics), new AnalyticsModule(consent, events));
        nativeModules.Add(nameof(Rate), new RateModule(settings));
        nativeModules.Add(nameof(LumenUtils), new SupportModule(panels, reports));
        nativeModules.Add(nameof(Stability), new StabilityModule());
        nativeModules.Add(nameof(Crashlytics), new ReportModule(reports));
        nativeModules.Add(LocalNotifications.ModuleName, new NotificationModule());
        nativeModules.Add(LoginModule.Name, new LoginModule(nativeModules));
        return nativeModules;
    }
}

/// <summary>A component that receives a module's answer through a method call. The module finds it by the name of its node.</summary>
public interface INativeTarget
{
    void Call(string method, string text);
}

/// <summary>A module of the device: a table of methods, found by their exact name and number of arguments.</summary>
public class NativeModule
{
    private readonly Dictionary<(string Method, int Arguments), Func<object[], object?>> _methods = [];

    /// <summary>Calls a method and ignores its result.</summary>
    public void Call(string method, params object[] arguments) => Invoke(method, arguments);

    /// <summary>
    /// The answer must have exactly the requested type: a boxed int does not pass as a long, and
    /// null never passes. Asking an action for an answer therefore throws too, but only after the
    /// action has run.
    /// </summary>
    public T Call<T>(string method, params object[] arguments) => Invoke(method, arguments) is T answer
        ? answer
        : throw new InvalidCastException($"The module's method '{method}' does not return a {typeof(T).Name}.");

    public void AddAction(string method, Action call) => Add(method, 0, _ => { call(); return null; });

    public void AddAction<T>(string method, Action<T> call) => Add(method, 1, a => { call(As<T>(method, a[0])); return null; });

    public void AddAction<T1, T2>(string method, Action<T1, T2> call) =>
        Add(method, 2, a => { call(As<T1>(method, a[0]), As<T2>(method, a[1])); return null; });

    public void AddAction<T1, T2, T3>(string method, Action<T1, T2, T3> call) =>
        Add(method, 3, a => { call(As<T1>(method, a[0]), As<T2>(method, a[1]), As<T3>(method, a[2])); return null; });

    public void AddFunction<TResult>(string method, Func<TResult> call) => Add(method, 0, _ => call());

    public void AddFunction<T, TResult>(string method, Func<T, TResult> call) => Add(method, 1, a => call(As<T>(method, a[0])));

    /// <summary>
    /// No conversion takes place, and a null argument is rejected even where T is a string.
    /// </summary>
    private static T As<T>(string method, object argument) => argument is T value
        ? value
        : throw new ArgumentException($"The module's method '{method}' expects a {typeof(T).Name} instead of '{argument}'.");

    /// <summary>
    /// Argument types are not part of the key, so a second method with the same name and count
    /// throws here.
    /// </summary>
    private void Add(string method, int arguments, Func<object[], object?> call) => _methods.Add((method, arguments), call);

    private object? Invoke(string method, object[] arguments) => _methods.TryGetValue((method, arguments.Length), out var call)
        ? call(arguments)
        : throw new MissingMethodException($"{GetType().Name} has no method '{method}' with {arguments.Length} arguments.");
}
