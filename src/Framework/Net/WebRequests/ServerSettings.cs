namespace Twinsight.Framework.Net.WebRequests;

/// <summary>The app's server links, for modules that know only their own name.</summary>
public static class ServerSettings
{
    private static ServerSettingsScrObj _Instance = new();

    public static void Init(ServerSettingsScrObj instance) => _Instance = instance;

    /// <inheritdoc cref="ServerSettingsScrObj.GetLinkObject"/>
    public static T? GetLinkObject<T>(string moduleName) where T : BaseServerLink => _Instance.GetLinkObject<T>(moduleName);

    public static string? GetLink(string moduleName) => _Instance.GetLink(moduleName);

    /// <inheritdoc cref="ServerSettingsScrObj.GetTimeout"/>
    public static int GetTimeout(string moduleName) => _Instance.GetTimeout(moduleName);

    public static List<int>? GetRequestDelays(string moduleName) => _Instance.GetRequestDelays(moduleName);
}
