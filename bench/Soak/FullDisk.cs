namespace Twinsight.Bench.Soak;

/// <summary>Simulates a full disk: new progress and downloads can't be saved, but what was saved before remains.</summary>
internal sealed class FullDisk(GameStage stage)
{
    private const int Levels = 30, Pictures = 8;

    // The game writes a file under such a temporary name first. A folder of the same name makes that fail.
    private IEnumerable<string> Obstacles
    {
        get
        {
            yield return Path.Combine(stage.Folder, "preferences.json.new");
            for (int i = 1; i <= Levels; i++) yield return Path.Combine(stage.Folder, "data", "levels", $"level{i}.zip.new");
            for (int i = 1; i <= Pictures; i++) yield return Path.Combine(stage.Folder, "data", SmallPictures.PathOf(i)[1..] + ".bundle.new");
        }
    }

    public bool IsFull { get; private set; }

    public string Fill()
    {
        IsFull = true;
        // The game may be writing this file right now.
        foreach (string place in Obstacles)
            if (!File.Exists(place)) Directory.CreateDirectory(place);
        return "has no room left on the disk";
    }

    /// <summary>Ends the simulation if it is running.</summary>
    public void Free()
    {
        IsFull = false;
        foreach (string place in Obstacles)
            if (Directory.Exists(place)) Directory.Delete(place);
    }
}
