namespace Twinsight.Framework.Platform;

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
