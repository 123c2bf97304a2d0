namespace Twinsight.Framework.Net.WebRequests;

/// <summary>Returns single values of a module's server link, by the module's name.</summary>
public static class ServerExtensions
{
    extension(ServerSettings)
    {
        public static string? GetLink(string moduleName) => ServerSettings.GetLinkObject<BaseServerLink>(moduleName)?.GetLink();

        /// <summary>Returns the module's timeout in seconds, or -1 if it has no link.</summary>
        public static int GetTimeout(string moduleName) => ServerSettings.GetLinkObject<BaseServerLink>(moduleName)?.GetTimeout() ?? -1;

        public static List<int>? GetRequestDelays(string moduleName) => ServerSettings.GetLinkObject<BaseServerLink>(moduleName)?.GetRequestDelays();
    }

    /// <inheritdoc cref="ResourcesProvider.GetResourcePath(string, Action{string}, Action, Action{string}?, int)"/>
    public static QGASRequest GetResourcePathAsync(
        this ResourcesProvider assets, string resourceId, Action<string> onSuccess, Action onFailed, int priority) =>
        assets.GetResourcePath(resourceId, onSuccess, onFailed, null, priority);

    /// <inheritdoc cref="ResourcesProvider.GetResourcePath(string, Action{string}, Action, Action{string}?, int)"/>
    public static QGASRequest GetResourcePathAsync(
        this ResourcesProvider assets, string resourceId, Action<string> onSuccess, Action onFailed, Action<string>? onRetrySuccess, int priority) =>
        assets.GetResourcePath(resourceId, onSuccess, onFailed, onRetrySuccess, priority);
}
