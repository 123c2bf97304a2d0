using System.Diagnostics;
using System.Text;

namespace Twinsight.Desktop;

/// <summary>The program's entry for Linux desktops, with its name, icon, windows and links.</summary>
/// <param name="dataFolder">The player's data folder. The desktop's folder of entries is beside it.</param>
internal sealed class DesktopEntry(string dataFolder)
{
    /// <summary>The name of the entry, which the program's windows also use as their identifier.</summary>
    public const string Id = "twinsight.game";

    // A link to the program's folder. Some desktops can't start programs from a folder with a space in its name.
    private readonly string _programLink = Path.Combine(dataFolder, "program");
    private readonly string _entries = Path.Combine(Path.GetDirectoryName(dataFolder) ?? "/", "applications");

    private string EntryFile => Path.Combine(_entries, Id + ".desktop");

    /// <summary>Writes the entry if it is missing or outdated.</summary>
    public void Write(string program)
    {
        string folder = Path.GetDirectoryName(program) ?? "/", start = Path.Combine(_programLink, Path.GetFileName(program));
        if (new FileInfo(_programLink).LinkTarget != folder)
        {
            File.Delete(_programLink);
            File.CreateSymbolicLink(_programLink, folder);
        }
        string entry = $"""
            [Desktop Entry]
            Type=Application
            Name=Twinsight
            Exec={Escape(CommandOf(start))} -- %u
            TryExec={Escape(start)}
            Icon={Escape(Path.Combine(_programLink, "Twinsight.png"))}
            Categories=Game;LogicGame;
            MimeType=x-scheme-handler/twinsight;
            StartupWMClass={Id}

            """;
        if (!File.Exists(EntryFile) || File.ReadAllText(EntryFile) != entry) Files.Replace(EntryFile, Encoding.UTF8.GetBytes(entry), isFlushed: false);
        // The desktop reads from this cache which program opens a link.
        if (File.GetLastWriteTimeUtc(Path.Combine(_entries, "mimeinfo.cache")) < File.GetLastWriteTimeUtc(EntryFile)) UpdateDesktopDatabase();
    }

    public void Delete()
    {
        File.Delete(_programLink);
        File.Delete(EntryFile);
        UpdateDesktopDatabase();
    }

    private void UpdateDesktopDatabase()
    {
        using var telling = Process.Start("update-desktop-database", ["-q", _entries]);
        // Wait, because two updates at the same time could leave an outdated cache.
        telling.WaitForExit(TimeSpan.FromSeconds(10));
    }

    /// <summary>
    /// Returns the command that starts the program at a path. It is quoted only if necessary, because some small desktops take quotes as part
    /// of the name.
    /// </summary>
    private static string CommandOf(string path)
    {
        string quoted = path.Any(" \t\n\"'\\<>~|&;$*?#()`".Contains)
            ? $"\"{string.Concat(path.Select(static c => "\"`$\\".Contains(c) ? $"\\{c}" : $"{c}"))}\""
            : path;
        // GNOME checks whether the program exists before it replaces "%%" by "%". Starting it through "env" avoids this.
        return path.Contains('%') ? "env " + quoted.Replace("%", "%%") : quoted;
    }

    private static string Escape(string value) => value.Replace(@"\", @"\\").Replace("\n", @"\n");
}
