namespace Twinsight.Awards;

/// <summary>Stores and reads packages of pictures on disk. Missing or damaged packages are downloaded again.</summary>
/// <param name="known">The stored packages by number; saved with the cabinet.</param>
internal sealed class AwardPackages(Dictionary<int, AwardsGraphicPackage> known, string folder)
{
    /// <summary>Returns the package file that contains the picture of an award, and the picture's hash; null when there is none.</summary>
    public (string File, uint Picture)? GetPath(string award)
    {
        foreach (var package in known.Values)
            foreach (var item in package.awards)
                if (item.id == award && FileOf(package) is var file && File.Exists(file)) return (file, item.hash);
        return null;
    }

    public bool IsLiveOpsAwardExists(string award) => GetPath(award) != null;

    /// <summary>Returns the bytes of a picture; null when the package doesn't contain the whole picture. Can be called on any thread.</summary>
    public byte[]? ReadPicture((string File, uint Picture) place)
    {
        bool isDamaged;
        byte[]? bytes = null;
        using (var package = new QVRPackageParser())
            isDamaged = !package.Initialize(place.File) || package.ContainsHash(place.Picture) && (bytes = package.ResourceBytes(place.Picture)) == null;
        // A deleted package is downloaded again.
        if (isDamaged) Files.TryDelete(place.File);
        return bytes;
    }

    /// <summary>Writes a package to disk on a worker thread, then passes the error, or null, to the callback.</summary>
    public void SaveAwardsComboQvr(AwardsGraphicPackage package, byte[] content, Action<Exception?> done)
    {
        var app = App.Current;
        string file = FileOf(package);
        app.Workers.Run(() =>
        {
            Exception? failure = null;
            try
            {
                Files.Replace(file, content);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                failure = e;
            }
            app.MainThread.Post(() =>
            {
                if (failure == null) known[package.id] = package;
                done(failure);
            });
        });
    }

    private string FileOf(AwardsGraphicPackage package) => Path.Combine(folder, package.id.ToString());
}
