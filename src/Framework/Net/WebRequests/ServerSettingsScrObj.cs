namespace Twinsight.Framework.Net.WebRequests;

/// <summary>The server links of all modules.</summary>
public sealed class ServerSettingsScrObj(params IEnumerable<BaseServerLink> links)
{
    private readonly List<BaseServerLink> _links = [.. links];

    /// <summary>The module's link, or null when it has none; a link of another type is an error.</summary>
    public T? GetLinkObject<T>(string moduleName) where T : BaseServerLink => (T?)_links.Find(link => link.ModuleName == moduleName);

    public string? GetLink(string moduleName) => GetLinkObject<BaseServerLink>(moduleName)?.GetLink();

    /// <summary>The module's time-out in seconds, or -1 when it has no link.</summary>
    public int GetTimeout(string moduleName) => GetLinkObject<BaseServerLink>(moduleName)?.GetTimeout() ?? -1;

    public List<int>? GetRequestDelays(string moduleName) => GetLinkObject<BaseServerLink>(moduleName)?.GetRequestDelays();
}
