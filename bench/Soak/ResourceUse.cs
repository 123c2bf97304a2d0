namespace Twinsight.Bench.Soak;

/// <summary>The memory and disk space that a running game uses.</summary>
/// <param name="Heap">The managed memory, in megabytes.</param>
/// <param name="Disk">The size of the saved files in kilobytes. Logs don't count, because they start again when they have grown large.</param>
internal readonly record struct ResourceUse(int Nodes, double Heap, double Disk, int Files)
{
    public static ResourceUse Of(GameStage stage)
    {
        ProcessMemory.ReleaseUnused();
        string logs = stage.Game.App.Files.LogFolder;
        var files = new DirectoryInfo(stage.Game.App.Files.Folder).GetFiles("*", SearchOption.AllDirectories)
            .Where(file => file.DirectoryName != logs).ToArray();
        return new ResourceUse(Count(stage.Game.App.Root), GC.GetTotalMemory(true) / 1e6, files.Sum(static file => file.Length) / 1e3, files.Length);
    }

    private static int Count(Node node) => 1 + node.Children.Sum(Count);
}

/// <summary>The memory and disk use after half of a long run and at its end, to see whether it keeps growing.</summary>
/// <param name="Half">The use after the first half.</param>
internal sealed record Growth(ResourceUse Half, ResourceUse Last);
