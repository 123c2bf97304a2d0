using System.Diagnostics;
using System.Text;

namespace Twinsight.Desktop;

/// <summary>By which Linux's desktops know the program: its name, its icon, its windows and its links.</summary>
/// <param name="dataFolder">The player's own one, which lies beside the entries of all programs.</param>
internal sealed class DesktopEntry(string dataFolder)
{
    /// <summary>The entry's name, which the program's windows have too.</summary>
    public const string Id = "twinsight.game";

    // Leads to the program's folder, whose own name may have a space in it: from there, some desktops start nothing.
    private readonly string _way = Path.Combine(dataFolder, "program");
    private readonly string _entries = Path.Combine(Path.GetDirectoryName(dataFolder) ?? "/", "applications");

    private string EntryFile => Path.Combine(_entries, Id + ".desktop");

    /// <summary>Writes what is missing or no longer true.</summary>
    public void Write(string program)
    {
        string folder = Path.GetDirectoryName(program) ?? "/", start = Path.Combine(_way, Path.GetFileName(program));
        if (new FileInfo(_way).LinkTarget != folder)
        {
            File.Delete(_way);
            File.CreateSymbolicLink(_way, folder);
        }
        string entry = $"""
            [Desktop Entry]
            Type=Application
            Name=Twinsight
            Exec={Escape(CommandOf(start))} -- %u
            TryExec={Escape(start)}
            Icon={Escape(Path.Combine(_way, "Twinsight.png"))}
            Categories=Game;LogicGame;
            MimeType=x-scheme-handler/twinsight;
            StartupWMClass={Id}

            """;
        if (!File.Exists(EntryFile) || File.ReadAllText(EntryFile) != entry) Files.Replace(EntryFile, Encoding.UTF8.GetBytes(entry), isFlushed: false);
        // In this file the desktop looks up who opens what.
        if (File.GetLastWriteTimeUtc(Path.Combine(_entries, "mimeinfo.cache")) < File.GetLastWriteTimeUtc(EntryFile)) TellDesktop();
    }

    public void Delete()
    {
        File.Delete(_way);
        File.Delete(EntryFile);
        TellDesktop();
    }

    private void TellDesktop()
    {
        using var telling = Process.Start("update-desktop-database", ["-q", _entries]);
        // Of two at once, the one that has seen less could have the last word.
        telling.WaitForExit(TimeSpan.FromSeconds(10));
    }

    /// <summary>What starts the program at a path. It is quoted only where it must be: small desktops take quotes for a part of the name.</summary>
    private static string CommandOf(string path)
    {
        string quoted = path.Any(" \t\n\"'\\<>~|&;$*?#()`".Contains)
            ? $"\"{string.Concat(path.Select(static c => "\"`$\\".Contains(c) ? $"\\{c}" : $"{c}"))}\""
            : path;
        // GNOME looks for the program before it reads "%%" as "%", and would find none.
        return path.Contains('%') ? "env " + quoted.Replace("%", "%%") : quoted;
    }

    private static string Escape(string value) => value.Replace(@"\", @"\\").Replace("\n", @"\n");
}
