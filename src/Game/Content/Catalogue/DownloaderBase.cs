using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Twinsight.Game;

/// <summary>Stores lists from the content server in the data folder, and downloads a list again only when its version has changed.</summary>
public abstract class DownloaderBase(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths,
    QvrResourceManager packages)
{
    private const string ContentVersionKey = "Downloader.ContentVersion.";

    // The version of a local copy that is missing or unusable.
    private const int NoVersion = -1000;

    private const int VersionTimeOut = 5;

    /// <summary>Returns the version of the local copy.</summary>
    public int GetVersion(Uid uid) => dataService.GetInt(ContentVersionKey + uid.Name, NoVersion);

    public void SetVersion(Uid uid, int version) => dataService.SetInt(ContentVersionKey + uid.Name, version);

    /// <summary>Passes the newest available list to the callback, or null if there is none. The callback is always called exactly once.</summary>
    /// <param name="assetName">The name of the list in its package; null if the list is a file of its own.</param>
    /// <param name="isEmpty">Returns whether a list has no content, as a faulty server may send it.</param>
    private protected void Load<T>(
        DataTypes type, string? assetName, int priority, Action<T?> onComplete, bool alwaysUpdate, int timeOut, Func<T, bool> isEmpty) where T : class
    {
        var uid = UidOf(type);
        if (alwaysUpdate) Download(null);
        else
        {
            downloadQueue.AddForce(uid, false, null, null, (_, answer) =>
            {
                if (!int.TryParse(Encoding.UTF8.GetString(answer.Body), CultureInfo.InvariantCulture, out int version)) Download(null);
                else if (version != GetVersion(uid)) Download(version);
                else if (GetObjectFromLocalQvr<T>(type, assetName) is { } kept) onComplete(kept);
                else Download(version);
            }, (_, error) =>
            {
                // The splash screen may be waiting. A server too slow for this tiny request would not send the list in time either.
                if (WebRequestErrorHandler.GetErrorType(error) == WebRequestErrorType.TimeoutError) onComplete(GetObjectFromLocalQvr<T>(type, assetName));
                else Download(null);
            }, DownloadSource.WebDataVersionFile, VersionTimeOut);
        }

        // An unreadable or empty list is not saved, so the older copy and its version number stay.
        void Download(int? version) => downloadQueue.Add(
            uid, priority, (_, answer) => Read<T>(answer.Body, assetName, out bool _) is { } list && !isEmpty(list), null, null, (_, answer) =>
            {
                var list = GetObjectFromLocalQvr<T>(type, assetName);
                if (list != null && version != null && MatchesLocalCopy(uid, answer.Body)) SetVersion(uid, version.Value);
                onComplete(list);
            }, (_, _) => onComplete(GetObjectFromLocalQvr<T>(type, assetName)), DownloadSource.WebData, timeOut);
    }

    private protected bool HasLocal(DataTypes type) => File.Exists(paths.GetPath(UidOf(type), DownloadSource.LocalData));

    /// <summary>Reads the local copy. If it can't be read, reports and deletes it so that it is downloaded again.</summary>
    private protected T? GetObjectFromLocalQvr<T>(DataTypes type, string? assetName) where T : class
    {
        var uid = UidOf(type);
        string path = paths.GetPath(uid, DownloadSource.LocalData);
        bool hasText = false;
        if (Content(path) is { } content && Read<T>(content, assetName, out hasText) is { } list) return list;
        string name = assetName ?? uid.Name;
        if (hasText) ReportError(path, "parse_error", name, "Error occurred when trying to parse the json from qvr");
        else ReportError(path, "no_data", name, "Error occurred when trying to get the asset from qvr");
        DeleteFile(path);
        SetVersion(uid, NoVersion);
        return null;
    }

    private static Uid UidOf(DataTypes type) => new(type.ToString(), type.ToString(), type);

    private static byte[]? Content(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The list '{path}' can't be read; it is treated as missing.", e);
            return null;
        }
    }

    private T? Read<T>(byte[] content, string? assetName, out bool hasText) where T : class
    {
        string text = assetName == null ? Encoding.UTF8.GetString(content) : packages.GetResourceString(content, assetName);
        hasText = !string.IsNullOrWhiteSpace(text);
        try
        {
            return hasText ? new RuntimeJsonProvider().FromJson<T>(text) : null;
        }
        catch (JsonException e)
        {
            Log.Error($"The list '{assetName}' can't be read as {typeof(T).Name}; it is treated as missing.", e);
            return null;
        }
    }

    /// <summary>Whether the local copy is identical to the downloaded content.</summary>
    private bool MatchesLocalCopy(Uid uid, byte[] content) => Content(paths.GetPath(uid, DownloadSource.LocalData)).AsSpan().SequenceEqual(content);

    private void DeleteFile(string path)
    {
        try
        {
            if (File.Exists(path)) File.Delete(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            ReportError(path, "write_exception", "DownloaderBase.DeleteFile", e.Message);
        }
    }

    private void ReportError(string source, string reason, string objectName, string message) =>
        analytics.GameDataError(source, reason, objectName, message, "game", "0");
}
