/*
 * Registers the program for its links in a temporary home folder, checks the desktop entry and the
 * link to the program's folder, and then removes both again. The Windows case compares only the
 * command text, so it runs on every system.
 */
namespace Twinsight.Desktop.Tests;

public sealed class LinkOpenerTests : IDisposable
{
    /// <summary>
    /// Only a path: the tests that return early or compare texts never create the folder, which is
    /// why Dispose looks for it first.
    /// </summary>
    private readonly string _home = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

    public void Dispose()
    {
        if (Directory.Exists(_home)) Directory.Delete(_home, recursive: true);
    }

    /// <param name="data">The folder where this player's desktop keeps the data of programs.</param>
    /// <param name="start">The expected command in the desktop entry; {0} is the home folder and {1} the program.</param>
    [Theory]
    [InlineData("müller@work", "{0}/müller@work/Twinsight/program/{1} -- %u")]
    [InlineData("""50% "of" $HOME\""", """
        env "{0}/50%% \\"of\\" \\$HOME\\\\/Twinsight/program/{1}" -- %u
        """)]
    public void The_desktop_opens_links_with_the_program_until_the_players_data_is_deleted(string data, string start)
    {
        if (!OperatingSystem.IsLinux()) return;
        string folder = Path.Combine(_home, data, "Twinsight"), entries = Path.Combine(_home, data, "applications");
        string entry = Path.Combine(entries, DesktopEntry.Id + ".desktop"), program = Path.GetFileName(Environment.ProcessPath!);
        Directory.CreateDirectory(folder);
        // A link to an old place, as after the program's folder was moved.
        File.CreateSymbolicLink(Path.Combine(folder, "program"), "/nowhere");

        LinkRegistration.Register(folder);
        string[] lines = File.ReadAllLines(entry);
        // Special characters are escaped twice, for the quoted argument and for the entry file: $
        // becomes \$ and then \\$, and a single backslash becomes four. A percent sign is doubled.
        Assert.Contains("Exec=" + string.Format(null, start, _home, program), lines);
        Assert.Contains("MimeType=x-scheme-handler/twinsight;", lines);
        // This path leads through the link, so it exists only if the link to /nowhere was
        // replaced.
        Assert.True(File.Exists(Path.Combine(folder, "program", program)));

        // The old time serves as a mark: registering again without a change must not write the
        // entry.
        File.SetLastWriteTimeUtc(entry, DateTime.UnixEpoch);
        LinkRegistration.Register(folder);
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(entry));

        LinkRegistration.Unregister(folder);
        Assert.Empty(Directory.GetFileSystemEntries(folder));
        Assert.False(File.Exists(entry));
    }

    /// <summary>
    /// The folder's percent sign is doubled, but that of %1 stays single, because Windows puts the
    /// link there.
    /// </summary>
    [Fact]
    public void Windows_finds_the_program_in_a_folder_with_a_percent_sign() =>
        Assert.Equal("""
            "C:\100%% fun\Twinsight.exe" -- "%1"
            """, LinkRegistration.CommandOf(@"C:\100% fun\Twinsight.exe"));
}
