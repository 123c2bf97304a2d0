using Twinsight.Engine;
using Twinsight.Framework.Core;

namespace Twinsight.Framework.Net.Qgas;

/// <summary>Describes the device that the game runs on. What other services know is asked for anew each time.</summary>
public sealed class DefaultRequestsHeadersProvider(Func<string> qaid, Func<string> quid, Func<string> languageCode) : IRequestsHeadersProvider
{
    public string QAID => qaid();

    public string QUID => quid();

    public int RAM => (int)(App.Current.Device.Memory >> 20);

    // The server's name for the kind of assets that the game reads, whatever it runs on.
    public string Platform => "android";

    public string AppVersion => ApplicationUtils.Version;

    public string ScreenResolution => $"{(int)App.Current.Screen.Size.X}x{(int)App.Current.Screen.Size.Y}";

    public string Locale => languageCode();
}
