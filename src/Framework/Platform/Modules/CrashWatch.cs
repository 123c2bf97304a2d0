using System.Globalization;

namespace Twinsight.Framework.Platform;

/// <summary>Notes when and where the program crashed, so that the next run knows.</summary>
internal sealed class CrashWatch
{
    private readonly Clock _clock = App.Current.Clock;
    private readonly string _file = Path.Combine(LocalLog.Folder, "last-crash.txt");
    private readonly LocalLog _reports;

    public CrashWatch(NativeSide side, LocalLog reports)
    {
        _reports = reports;
        AppDomain.CurrentDomain.UnhandledException += Note;
        side.Ending += () => AppDomain.CurrentDomain.UnhandledException -= Note;
    }

    /// <summary>The screen that the player sees.</summary>
    public string Screen { get; set; } = "";

    /// <summary>-1 when it never crashed.</summary>
    public long SecondsSinceLast => File.Exists(_file) && DateTime.TryParse(File.ReadAllText(_file), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var time)
        ? (long)(_clock.UtcNow - time).TotalSeconds
        : -1;

    private void Note(object sender, UnhandledExceptionEventArgs crash)
    {
        _reports.Write($"crash on the screen '{Screen}': {crash.ExceptionObject}");
        File.WriteAllText(_file, _clock.UtcNow.ToString("O", CultureInfo.InvariantCulture));
    }
}

/// <summary>The crash reporter: a log file on this computer.</summary>
internal sealed class ReportModule : NativeModule
{
    public ReportModule(LocalLog reports)
    {
        Do<string>("LogToFirebase", reports.Write);
        Do<string, string>("SetFirebaseCustomValue", (key, value) => reports.Write($"{key} = {value}"));
        Do<Exception>("LogLumenException", exception => reports.Write(exception.ToString()));
    }
}
