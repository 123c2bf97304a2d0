namespace Twinsight.Framework.Net.Qvcs;

/// <summary>Fetches content packages from a list of servers and opens them.</summary>
public interface IQVCSContentProvider
{
    /// <summary>Makes sure that a package is in the cache; calls nobody when it is there already.</summary>
    void CacheContent(string contentRelativePath, uint crc, string[]? cdnCollection, int priority, Action? onCached, Action? onFailed);

    /// <summary>Asks for an open package. Callers that ask for the same one at a time share the download and the package.</summary>
    /// <param name="onRegister">Gets the request's id within this call.</param>
    /// <param name="crc">The package's CRC-32; 0 for no check.</param>
    /// <param name="cdnCollection">The servers' base addresses, the preferred one first.</param>
    /// <param name="onCached">Comes when a download has been stored.</param>
    /// <param name="cacheAvailable">Whether the package may come from the cache and go into it.</param>
    void RequestContent(string contentRelativePath, Action<ulong>? onRegister, Action<QVRPackageParser>? onSuccess, Action? onFailed,
        uint crc, string[]? cdnCollection, Action? onCached, int priority, bool cacheAvailable);

    /// <summary>Removes a package from the cache.</summary>
    void InvalidateContent(string contentRelativePath);

    /// <summary>Withdraws one caller's request; none of its callbacks comes any more.</summary>
    void AbortRequest(ulong contentRequestId);
}
