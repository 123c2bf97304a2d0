namespace Twinsight.Bench.Soak;

/// <summary>What a running game needs of the computer.</summary>
/// <param name="Heap">In megabytes.</param>
/// <param name="Disk">In kilobytes, without the logs: they begin anew when they have grown large.</param>
internal readonly record struct Weight(int Nodes, double Heap, double Disk, int Files)
{
    public static Weight Of(GameStage stage)
    {
        Memory.GiveBack();
        string logs = stage.Game.App.Files.LogFolder;
        var files = new DirectoryInfo(stage.Game.App.Files.Folder).GetFiles("*", SearchOption.AllDirectories)
            .Where(file => file.DirectoryName != logs).ToArray();
        return new Weight(Count(stage.Game.App.Root), GC.GetTotalMemory(true) / 1e6, files.Sum(static file => file.Length) / 1e3, files.Length);
    }

    private static int Count(Node node) => 1 + node.Children.Sum(Count);
}

/// <summary>Whether a game grows with the time that it is played.</summary>
/// <param name="Half">After the first half of it.</param>
internal sealed record Growth(Weight Half, Weight Last);
