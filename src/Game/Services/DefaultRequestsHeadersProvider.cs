namespace Twinsight.Game;

/// <summary>Describes the device that the game runs on. What other services know is asked for anew each time.</summary>
public sealed class DefaultRequestsHeadersProvider(QuorAppController quorAppController, ILocalizationListener localizationListener) : IRequestsHeadersProvider
{
    public string QAID => quorAppController.Qaid;

    public string QUID => quorAppController.Quid;

    public int RAM => (int)(App.Current.Device.Memory >> 20);

    // The server's name for the kind of assets that the game reads, whatever it runs on.
    public string Platform => "android";

    public string AppVersion => ApplicationUtils.Version;

    public string ScreenResolution => $"{(int)App.Current.Screen.Size.X}x{(int)App.Current.Screen.Size.Y}";

    public string Locale => localizationListener.GetLanguageCode();
}
