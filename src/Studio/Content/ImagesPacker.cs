using Twinsight.Engine;
using Twinsight.Game;

namespace Twinsight.Studio;

/// <summary>
/// Sorts the previews of a list of levels into numbered packages, and writes the list that tells the game which package contains which preview.
/// </summary>
/// <param name="previewsPath">The folder with the pictures, each at its level's address: "lc/12/level_7.jpg".</param>
/// <param name="packerPath">The folder of the packing tool.</param>
public sealed class ImagesPacker(string previewsPath, string packerPath)
{
    private const string Jpg = ".jpg", PacksName = "preview_packs";

    // The first package is smaller, because a new player waits for it.
    private const int ImagesInFirstPack = 16, ImagesInPack = 20;

    private readonly RuntimeJsonProvider _json = new();

    /// <summary>The folder with one subfolder of pictures for each package.</summary>
    public string InputPath { get; } = Path.Combine(previewsPath, "Packs");

    /// <summary>The folder for the finished packages and their list.</summary>
    public string OutputPath { get; } = Path.Combine(previewsPath, "Qvr");

    /// <returns>Whether every level has its picture in a package.</returns>
    public bool Pack(Levels sequence)
    {
        foreach (string path in new[] { previewsPath, packerPath })
        {
            if (Directory.Exists(path)) continue;
            Log.Error($"Path {path} not found");
            return false;
        }
        Directory.CreateDirectory(OutputPath);
        var packs = Sort(sequence, out bool isComplete);
        var packer = new QVRDataPacker(_json);
        foreach (var pack in packs)
        {
            Log.Info($"packing -> {pack.Name}");
            if (packer.PackData(packerPath, Path.Combine(InputPath, pack.Name), OutputPath, out string message)) continue;
            Log.Error(message);
            isComplete = false;
            break;
        }
        return PackList(packer, packs) && isComplete;
    }

    /// <summary>Copies each picture into the folder of its package.</summary>
    private List<PreviewPack> Sort(Levels sequence, out bool isComplete)
    {
        var packs = new List<PreviewPack>();
        string missing = "";
        int capacity = ImagesInFirstPack;
        isComplete = true;
        foreach (var level in sequence.levels ?? [])
        {
            string url = level.ContentUrl;
            // The addresses come from outside and must not lead to other files.
            if (!url.StartsWith('/') || Files.Resolve(previewsPath, url[1..] + Jpg) is not { } source)
            {
                Log.Error($"The level '{url}' has a path outside the folder of the previews; it is skipped.");
                isComplete = false;
                continue;
            }
            if (!File.Exists(source))
            {
                missing += url + Environment.NewLine;
                continue;
            }
            if (packs.Count == 0 || packs[^1].Levels.Count == capacity)
            {
                if (packs.Count > 0) capacity = ImagesInPack;
                packs.Add(StartPack(packs.Count));
            }
            var pack = packs[^1];
            Log.Info($"level -> {url}:{packs.Count - 1}");
            string target = Path.Combine(InputPath, pack.Name, url[1..] + Jpg);
            Directory.CreateDirectory(Path.GetDirectoryName(target) ?? InputPath);
            File.Copy(source, target, overwrite: true);
            pack.Levels.Add(url);
        }
        if (missing.Length == 0) return packs;
        Log.Error($"These previews are missing:\n{missing}");
        isComplete = false;
        return packs;
    }

    /// <summary>Starts a package, and deletes the pictures that an earlier run left in its folder.</summary>
    private PreviewPack StartPack(int number)
    {
        var pack = new PreviewPack { Name = $"preview{number}" };
        string folder = Path.Combine(InputPath, pack.Name);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        return pack;
    }

    private bool PackList(QVRDataPacker packer, List<PreviewPack> packs)
    {
        string json = _json.ToJson(new { Packs = packs });
        Log.Info($"Preview packs json\n{json}");
        string file = Path.Combine(OutputPath, PacksName + ".json"), folder = Path.Combine(OutputPath, PacksName);
        File.WriteAllText(file, json);
        Directory.CreateDirectory(folder);
        File.Copy(file, Path.Combine(folder, PacksName + ".json"), overwrite: true);
        bool isPacked = packer.PackData(packerPath, folder, OutputPath, out string message);
        if (!isPacked) Log.Error(message);
        Directory.Delete(folder, recursive: true);
        return isPacked;
    }
}
