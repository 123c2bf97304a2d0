namespace Twinsight.Game;

/// <summary>Provides the device information that is sent to the asset server with each request.</summary>
public sealed class DefaultRequestsHeadersProvider(QuorAppController app, ILocalizationListener localizationListener) : IRequestsHeadersProvider
{
    public string QAID => app.Qaid;

    public string QUID => app.Quid;

    public int RAM => (int)(App.Current.Device.Memory >> 20);

    // The server's name for the asset format that the game uses on all platforms.
    public string Platform => "android";

    public string AppVersion => ApplicationUtils.Version;

    public string ScreenResolution => $"{(int)App.Current.Screen.Size.X}x{(int)App.Current.Screen.Size.Y}";

    public string Locale => localizationListener.GetLanguageCode();
}
