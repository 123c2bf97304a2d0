namespace Twinsight.Awards;

/// <summary>The packages of pictures on the disk. A file that is not there, or not whole, is fetched again.</summary>
/// <param name="known">What was stored, by its number; saved with the cabinet.</param>
internal sealed class AwardPackages(Dictionary<int, AwardsGraphicPackage> known, string folder)
{
    /// <summary>The package on the disk that holds the picture of an award, and what it knows the picture by; null when there is none.</summary>
    public (string File, uint Picture)? GetPath(string award)
    {
        foreach (var package in known.Values)
            foreach (var item in package.awards)
                if (item.id == award && FileOf(package) is var file && File.Exists(file)) return (file, item.hash);
        return null;
    }

    public bool IsLiveOpsAwardExists(string award) => GetPath(award) != null;

    /// <summary>The bytes of a picture; null when its package does not have it whole. Any thread may call this.</summary>
    public byte[]? Read((string File, uint Picture) place)
    {
        bool isDamaged;
        byte[]? bytes = null;
        using (var package = new QVRPackageParser())
            isDamaged = !package.Initialize(place.File) || package.ContainsHash(place.Picture) && (bytes = package.ResourceBytes(place.Picture)) == null;
        // What is gone is fetched again.
        if (isDamaged) Files.TryDelete(place.File);
        return bytes;
    }

    /// <summary>Stores a package beside the game, and says then whether that went well.</summary>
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
