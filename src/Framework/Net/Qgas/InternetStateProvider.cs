using Twinsight.Engine;

namespace Twinsight.Framework.Net.Qgas;

public sealed class InternetStateProvider
{
    public bool HasInternet() => App.Current.Http.Reachability != Reachability.None;
}
