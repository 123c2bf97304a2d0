namespace Twinsight.Framework.Net.WebRequests;

/// <summary>The app's server links, for modules that know only their own name.</summary>
public static class ServerSettings
{
    private static ServerSettingsScrObj _Instance = new();

    /// <summary>Below which the features of the game have their servers, without a slash at its end: each link adds its own path.</summary>
    public static string Address { get; set; } = "http://127.0.0.1:0";

    public static void Init(ServerSettingsScrObj instance) => _Instance = instance;

    /// <inheritdoc cref="ServerSettingsScrObj.GetLinkObject"/>
    public static T? GetLinkObject<T>(string moduleName) where T : BaseServerLink => _Instance.GetLinkObject<T>(moduleName);
}

/// <summary>The server links of all modules.</summary>
public sealed class ServerSettingsScrObj(params IEnumerable<BaseServerLink> links)
{
    private readonly List<BaseServerLink> _links = [.. links];

    /// <summary>The module's link, or null when it has none; a link of another type is an error.</summary>
    public T? GetLinkObject<T>(string moduleName) where T : BaseServerLink => (T?)_links.Find(link => link.ModuleName == moduleName);
}

/// <summary>Where one backend module's server is, and how patient the module is with it.</summary>
public abstract class BaseServerLink
{
    public abstract string ModuleName { get; }

    public abstract string GetLink();

    /// <summary>The most seconds that a request may take.</summary>
    public abstract int GetTimeout();

    /// <summary>The seconds to wait before each new try; null when the module never tries again.</summary>
    public abstract List<int>? GetRequestDelays();
}
