namespace Twinsight.Framework.Tests.Net;

/// <summary>The player data that tests send to the asset server.</summary>
internal sealed class SomePlayer : IRequestsHeadersProvider
{
    public string QAID => "";
    public string QUID => "player";
    public int RAM => 4096;
    public string Platform => "android";
    public string AppVersion => "1.0";
    public string ScreenResolution => "1280x960";
    public string Locale => "en";
}
