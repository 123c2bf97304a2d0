namespace Twinsight.Framework.Net.WebRequests;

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
