using System.ComponentModel;
using System.Diagnostics;
using System.Text;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Turns a folder of data into a content package: describes the folder, then runs the packing tool on it.</summary>
public sealed class QVRDataPacker(IJsonProvider jsonProvider)
{
    private const bool _CompressData = true;
    private const string _PackerFileName = "qvrpacker";
    private const string _ContentFileExtension = "-content.json";

    private readonly IJsonProvider _jsonProvider = jsonProvider;

    /// <summary>Packs the folder with the tool found in the packer's folder; false with a message when it can't.</summary>
    public bool PackData(string packerPath, string dataPath, string outputPath, out string message)
    {
        if (!CreateQvrDataContentFileData(dataPath, out message)) return false;
        if (!Directory.Exists(packerPath))
        {
            message = "Wrong QvrPacker Directory";
            return false;
        }

        string tool = GetPackerScriptPath(packerPath);
        if (tool.Length == 0)
        {
            message = "Can't Find QvrPacker";
            return false;
        }

        if (string.IsNullOrEmpty(outputPath))
        {
            message = "Output directory was not selected";
            return false;
        }

        string content = Path.Combine(dataPath, GetQvrDataContentFileName(dataPath));
        var start = new ProcessStartInfo(tool, ["-i", dataPath, "-o", outputPath, "-c", content])
        {
            UseShellExecute = false,
            RedirectStandardOutput = true,
        };
        try
        {
            using var process = Process.Start(start) ?? throw new Win32Exception("no process came of it");
            // Read before waiting: a tool that fills the pipe would never end.
            string output = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            if (process.ExitCode != 0) message = output;
            return process.ExitCode == 0;
        }
        catch (Win32Exception e)
        {
            message = $"The packing tool '{tool}' can't be started: {e.Message}";
            return false;
        }
    }

    /// <summary>Writes only the description of the folder, into the folder itself.</summary>
    public bool CreateQvrDataContentFileData(string dataPath, out string message)
    {
        message = "";
        if (!Directory.Exists(dataPath))
        {
            message = "Wrong QvrData Directory";
            return false;
        }

        dataPath = Path.TrimEndingDirectorySeparator(Path.GetFullPath(dataPath));
        string contentFilePath = Path.Combine(dataPath, GetQvrDataContentFileName(dataPath));
        var data = new QvrContentData { package_name = DataUtils.GetDirectoryName(dataPath), compress = _CompressData };
        HandleDirectory(dataPath, dataPath, contentFilePath, data);
        File.WriteAllBytes(contentFilePath, Encoding.UTF8.GetBytes(_jsonProvider.ToJson(data)));
        return true;
    }

    public string GetQvrDataContentFileName(string contentDirectoryPath) =>
        DataUtils.GetDirectoryName(contentDirectoryPath).ToLowerInvariant() + _ContentFileExtension;

    /// <summary>The first file of the folder that is named like the packing tool; empty when there is none.</summary>
    public string GetPackerScriptPath(string contentFolderPath) =>
        Array.Find(Directory.GetFiles(contentFolderPath), file => Path.GetFileName(file).Contains(_PackerFileName, StringComparison.Ordinal)) ?? "";

    /// <summary>Adds a folder, its files and all folders below it to the description.</summary>
    private static void HandleDirectory(string source, string contentDirectoryName, string contentFilePath, QvrContentData qvrContentData)
    {
        var category = new QvrContentCategory { category = NameBelow(contentDirectoryName, source) };
        foreach (string file in Sorted(Directory.GetFiles(source)))
        {
            if (file == contentFilePath) continue;
            category.count++;
            if (Path.GetFileNameWithoutExtension(file).Length == 0) continue;
            string path = NameBelow(contentDirectoryName, file);
            qvrContentData.resources.Add(new QvrContentResource { name = path[..^Path.GetExtension(path).Length], path = "/" + path });
        }

        qvrContentData.categories.Add(category);
        foreach (string folder in Sorted(Directory.GetDirectories(source)))
            HandleDirectory(folder, contentDirectoryName, contentFilePath, qvrContentData);
    }

    /// <summary>The path below the data folder as readers write it, whatever the platform's separator.</summary>
    private static string NameBelow(string root, string path) =>
        path.Length == root.Length ? "" : Path.GetRelativePath(root, path).Replace(Path.DirectorySeparatorChar, '/');

    /// <summary>One order on every machine, so that the same folder gives the same package.</summary>
    private static string[] Sorted(string[] paths)
    {
        Array.Sort(paths, StringComparer.Ordinal);
        return paths;
    }
}
