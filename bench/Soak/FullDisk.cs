namespace Twinsight.Bench.Soak;

/// <summary>For a while the disk keeps nothing new of what a player reaches or is sent. What he had before is still there.</summary>
internal sealed class FullDisk(GameStage stage)
{
    private const int Levels = 30, Pictures = 8;

    // What is to be kept is written under such a name first.
    private IEnumerable<string> Obstacles
    {
        get
        {
            yield return Path.Combine(stage.Folder, "preferences.json.new");
            for (int i = 1; i <= Levels; i++) yield return Path.Combine(stage.Folder, "data", "levels", $"level{i}.zip.new");
            for (int i = 1; i <= Pictures; i++) yield return Path.Combine(stage.Folder, "data", SmallPictures.PathOf(i)[1..] + ".bundle.new");
        }
    }

    public string Fill()
    {
        // Something may just be written there.
        foreach (string place in Obstacles)
            if (!File.Exists(place)) Directory.CreateDirectory(place);
        return "has no room left on the disk";
    }

    /// <summary>There is room again; nothing happens when there was some.</summary>
    public void Free()
    {
        foreach (string place in Obstacles)
            if (Directory.Exists(place)) Directory.Delete(place);
    }
}
