namespace Twinsight.Framework.Net.Qgas;

/// <summary>What the asset server is told about the player's device, so that it can choose a fitting asset.</summary>
public interface IRequestsHeadersProvider
{
    string QAID { get; }

    string QUID { get; }

    /// <summary>In megabytes.</summary>
    int RAM { get; }

    string Platform { get; }

    string AppVersion { get; }

    string ScreenResolution { get; }

    string Locale { get; }
}

/// <summary>Tells the asset-server client whether asking makes sense.</summary>
public sealed class InternetStateProvider
{
    public bool HasInternet() => ApplicationUtils.IsInternetConnection;
}
