namespace Twinsight.Framework.Net.Qgas;

/// <summary>Information about the player's device that is sent to the asset server, so that it can choose a suitable version of an asset.</summary>
public interface IRequestsHeadersProvider
{
    string QAID { get; }

    string QUID { get; }

    /// <summary>The device's memory in megabytes.</summary>
    int RAM { get; }

    string Platform { get; }

    string AppVersion { get; }

    string ScreenResolution { get; }

    string Locale { get; }
}

/// <summary>Tells the asset-server client whether there is a network connection.</summary>
public sealed class InternetStateProvider
{
    public bool HasInternet() => ApplicationUtils.IsInternetConnection;
}
