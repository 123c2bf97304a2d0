using System.ComponentModel;
using System.Diagnostics;
using System.Text;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Creates a content package from a folder: writes a description of the folder, then runs the packing tool.</summary>
public sealed class QVRDataPacker(IJsonProvider jsonProvider)
{
    private const bool _CompressData = true;
    private const string _PackerFileName = "qvrpacker";
    private const string _ContentFileExtension = "-content.json";

    private readonly IJsonProvider _jsonProvider = jsonProvider;

    /// <summary>Packs the folder with the packing tool in the folder <paramref name="packerPath"/>. Returns false and a message if that fails.</summary>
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
            using var process = Process.Start(start) ?? throw new Win32Exception("no process was started");
            // Read the output before waiting: the tool would block forever once the pipe is full.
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

    /// <summary>Writes only the description of the folder, as a file in the same folder. Returns false and a message if the folder doesn't exist.</summary>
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

    /// <summary>Returns the first file whose name contains that of the packing tool; empty if there is none.</summary>
    public string GetPackerScriptPath(string contentFolderPath) =>
        Array.Find(Directory.GetFiles(contentFolderPath), file => Path.GetFileName(file).Contains(_PackerFileName, StringComparison.Ordinal)) ?? "";

    /// <summary>Adds a folder to the description, with its files and subfolders.</summary>
    private static void HandleDirectory(string source, string contentDirectoryName, string contentFilePath, QvrContentData qvrContentData)
    {
        var category = new QvrContentCategory { category = GetRelativeName(contentDirectoryName, source) };
        foreach (string file in Sorted(Directory.GetFiles(source)))
        {
            if (file == contentFilePath) continue;
            category.count++;
            if (Path.GetFileNameWithoutExtension(file).Length == 0) continue;
            string path = GetRelativeName(contentDirectoryName, file);
            qvrContentData.resources.Add(new QvrContentResource { name = path[..^Path.GetExtension(path).Length], path = "/" + path });
        }

        qvrContentData.categories.Add(category);
        foreach (string folder in Sorted(Directory.GetDirectories(source)))
            HandleDirectory(folder, contentDirectoryName, contentFilePath, qvrContentData);
    }

    /// <summary>Returns the path relative to the data folder, always with "/" as the separator.</summary>
    private static string GetRelativeName(string root, string path) =>
        path.Length == root.Length ? "" : Path.GetRelativePath(root, path).Replace(Path.DirectorySeparatorChar, '/');

    /// <summary>Sorts the paths in the same way on every system, so that the same folder always gives the same package.</summary>
    private static string[] Sorted(string[] paths)
    {
        Array.Sort(paths, StringComparer.Ordinal);
        return paths;
    }
}
