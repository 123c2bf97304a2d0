using System.Globalization;

namespace Twinsight.Framework.Platform;

/// <summary>Detects crashes: saves a marker while the program is running. If it still exists at the next start, the last run has crashed.</summary>
internal sealed class CrashWatch
{
    private const string RunningKey = "device.running", CrashKey = "device.crashed";

    private readonly LocalLog _reports;
    private string _screen = "";

    public CrashWatch(NativeModules nativeModules, LocalLog reports)
    {
        _reports = reports;
        if (Preferences.Has(RunningKey)) Preferences.SetText(CrashKey, Preferences.GetText(RunningKey));
        SaveTime();
        AppDomain.CurrentDomain.UnhandledException += Report;
        nativeModules.Ending += () =>
        {
            AppDomain.CurrentDomain.UnhandledException -= Report;
            Preferences.Delete(RunningKey);
        };
    }

    /// <summary>The name of the current screen, used in crash reports.</summary>
    public string Screen
    {
        set
        {
            _screen = value;
            SaveTime();
        }
    }

    /// <summary>The seconds since the last crash; -1 if there was none.</summary>
    public long SecondsSinceLast => DateTime.TryParse(Preferences.GetText(CrashKey), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var time)
        ? (long)(App.Current.Clock.UtcNow - time).TotalSeconds
        : -1;

    private static Preferences Preferences => App.Current.Preferences;

    private static void SaveTime() => Preferences.SetText(RunningKey, App.Current.Clock.UtcNow.ToString("O", CultureInfo.InvariantCulture));

    private void Report(object sender, UnhandledExceptionEventArgs crash) => _reports.Write($"crash on the screen '{_screen}': {crash.ExceptionObject}");
}

/// <summary>The crash reporter; writes to a log file on this computer.</summary>
internal sealed class ReportModule : NativeModule
{
    public ReportModule(LocalLog reports)
    {
        AddAction<string>("LogToFirebase", reports.Write);
        AddAction<string, string>("SetFirebaseCustomValue", (key, value) => reports.Write($"{key} = {value}"));
        AddAction<Exception>("LogLumenException", exception => reports.Write(exception.ToString()));
    }
}
