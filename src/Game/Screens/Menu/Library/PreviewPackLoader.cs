namespace Twinsight.Game;

/// <summary>Downloads the packages with the levels' small pictures.</summary>
public sealed class PreviewPackLoader(FileSaverManager fileSaver, PriorityLoadManager downloadQueue)
{
    private const int TimeOut = 60;

    // A package that lacks a picture is downloaded again at most this often.
    private static readonly TimeSpan ForcedUpdateInterval = TimeSpan.FromMinutes(5);

    private readonly HashSet<string> _loadingPacks = [], _refused = [];
    private readonly Dictionary<string, DateTime> _forceUpdatedPacks = [];

    /// <summary>Raised when a package is on the disk, with its name and whether its pictures are in colour.</summary>
    public event Action<string, bool>? PreviewPackLoaded;

    /// <summary>Returns the id of a package. The name must not contain a path.</summary>
    public static Uid UidOf(string packName, bool color) => new(packName, (color ? "/previews/color/" : "/previews/gray/") + packName, DataTypes.PreviewPack);

    /// <summary>Whether a package is on the disk.</summary>
    public bool Has(Uid uid) => IsSafeName(uid.Name) && fileSaver.Exists(uid);

    /// <summary>Whether a package is being downloaded.</summary>
    public bool IsLoading(Uid uid) => _loadingPacks.Contains(uid.Url);

    /// <summary>Downloads a package, unless it is on the disk.</summary>
    /// <param name="updateFromServer">Downloads the package even if it is on the disk.</param>
    public void LoadPack(string packName, bool color, PreviewPacksInfo? packsInfo, bool updateFromServer = false)
    {
        if (packName.Length == 0) return;
        // The names come from a downloaded list, and could lead to another folder.
        if (!IsSafeName(packName))
        {
            if (_refused.Add(packName)) Log.Error($"The package of pictures '{packName}' is not loaded, because its name isn't a valid file name; its levels are shown without pictures.");
            return;
        }
        var uid = UidOf(packName, color);
        if (!updateFromServer && Has(uid))
        {
            PreviewPackLoaded?.Invoke(packName, color);
            return;
        }
        if (updateFromServer)
        {
            var now = App.Current.Clock.UtcNow;
            if (_forceUpdatedPacks.TryGetValue(uid.Url, out var last) && now - last < ForcedUpdateInterval) return;
            _forceUpdatedPacks[uid.Url] = now;
            _loadingPacks.Remove(uid.Url);
        }
        if (!_loadingPacks.Add(uid.Url)) return;
        bool isLocal = !updateFromServer && packsInfo?.NamesOfLocalPacks.Contains(packName) == true;
        downloadQueue.AddForce(uid, needToSave: true, null, null, (_, _) =>
        {
            _loadingPacks.Remove(uid.Url);
            PreviewPackLoaded?.Invoke(packName, color);
        }, (_, _) => _loadingPacks.Remove(uid.Url), isLocal ? DownloadSource.StreamingAssetData : DownloadSource.WebData, TimeOut);
    }

    private static bool IsSafeName(string name) => name.AsSpan().IndexOfAny('/', '\\', ':') < 0 && !name.Contains("..", StringComparison.Ordinal)
        && !name.Contains('\0');
}
