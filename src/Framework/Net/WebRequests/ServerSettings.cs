namespace Twinsight.Framework.Net.WebRequests;

/// <summary>Provides the server links of the backend modules by module name.</summary>
public static class ServerSettings
{
    private static ServerSettingsScrObj _Instance = new();

    /// <summary>The base address of the game's feature servers, without a trailing slash. Each link adds its own path.</summary>
    public static string Address { get; set; } = "http://127.0.0.1:0";

    public static void Init(ServerSettingsScrObj instance) => _Instance = instance;

    /// <inheritdoc cref="ServerSettingsScrObj.GetLinkObject"/>
    public static T? GetLinkObject<T>(string moduleName) where T : BaseServerLink => _Instance.GetLinkObject<T>(moduleName);
}

/// <summary>The server links of all modules.</summary>
public sealed class ServerSettingsScrObj(params IEnumerable<BaseServerLink> links)
{
    private readonly List<BaseServerLink> _links = [.. links];

    /// <summary>Returns the link of a module; null if it has none. Throws if the link has another type.</summary>
    public T? GetLinkObject<T>(string moduleName) where T : BaseServerLink => (T?)_links.Find(link => link.ModuleName == moduleName);
}

/// <summary>The server address and the timeouts of one backend module.</summary>
public abstract class BaseServerLink
{
    public abstract string ModuleName { get; }

    public abstract string GetLink();

    /// <summary>Returns the time limit of a request in seconds.</summary>
    public abstract int GetTimeout();

    /// <summary>Returns the delay before each retry in seconds; null for no retries.</summary>
    public abstract List<int>? GetRequestDelays();
}
