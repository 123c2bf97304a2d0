using System.Text.Json;
using Twinsight.Engine;
using Twinsight.Game;

namespace Twinsight.Studio;

/// <summary>The commands for the levels and previews of a content server, which needn't have been created by this project.</summary>
public static class ContentCommand
{
    public const string Help = """
        check-levels <server> <folder> <list> … download all levels of these lists, and write the problems into problems.txt
        pack-previews <folder> <list>          pack the previews of a list into packages, in the subfolder "Qvr"
        extract-previews <data folder>         extract previews from the levels' archives into the folder "preview"
        sort-previews <folder>                 move each a+b+c.jpg to a/b/c.jpg
        flatten-previews <folder>              move each a+b+c.jpg to common/c.jpg
        """;

    /// <summary>Runs a command and returns its exit code; null if there is no such command or its arguments are wrong.</summary>
    public static int? Run(string[] args)
    {
        try
        {
            switch (args)
            {
                case ["check-levels", var server, var folder, _, ..]: return Check(server, folder, args[3..]);
                case ["pack-previews", var folder, var list]:
                    var levels = new RuntimeJsonProvider().FromJson<Levels>(ReadList(list)) ?? new Levels();
                    return new ImagesPacker(Path.GetFullPath(folder), AppContext.BaseDirectory).Pack(levels) ? 0 : 1;
                case ["extract-previews", var data]:
                    ImageUtility.GetImages(data);
                    return 0;
                case ["sort-previews", var folder]:
                    ImageUtility.MovePreviewToFolders(folder);
                    return 0;
                case ["flatten-previews", var folder]:
                    ImageUtility.RenamePreviews(folder);
                    return 0;
                default: return null;
            }
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException or JsonException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    /// <param name="server">The server's address, or a folder with all its files.</param>
    private static int Check(string server, string folder, string[] lists)
    {
        using var stop = new CtrlCHandler();
        using var app = new App(new AppOptions { DataFolder = folder });
        UidResolver.ContentLink = (Directory.Exists(server) ? Files.AddressOf(Path.GetFullPath(server)) : server).TrimEnd('/');
        var parser = new Node("Levels").Add(new LevelsParser([.. lists.Select(ReadList)], folder));
        // Also ends when Ctrl+C is pressed.
        for (double last = app.Clock.Uptime; !parser.IsOver && !stop.Token.WaitHandle.WaitOne(1);)
        {
            double now = app.Clock.Uptime;
            app.Step(now - last);
            last = now;
        }
        return parser is { IsOver: true, HasReadAll: true, Problems.Count: 0 } ? 0 : 1;
    }

    /// <summary>Reads a list of levels from a JSON file or from a server's package.</summary>
    private static string ReadList(string file) =>
        Path.GetExtension(file) != ".qvr" ? File.ReadAllText(file)
        : new QvrResourceManager().GetResourceString(file, Path.GetFileNameWithoutExtension(file)) is { Length: > 0 } list ? list
        : throw new InvalidDataException($"'{file}' isn't a package with a list of levels.");
}
