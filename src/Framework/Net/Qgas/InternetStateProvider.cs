namespace Twinsight.Framework.Net.Qgas;

/// <summary>Tells the asset-server client whether asking makes sense.</summary>
public sealed class InternetStateProvider
{
    public bool HasInternet() => ApplicationUtils.IsInternetConnection;
}
