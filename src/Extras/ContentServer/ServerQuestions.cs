namespace Twinsight.Framework.Net.WebRequests;

/// <summary>What a module's link says, asked by the module's name.</summary>
public static class ServerQuestions
{
    extension(ServerSettings)
    {
        public static string? GetLink(string moduleName) => ServerSettings.GetLinkObject<BaseServerLink>(moduleName)?.GetLink();

        /// <summary>The module's time-out in seconds, or -1 when it has no link.</summary>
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
