namespace Twinsight.Desktop.Tests;

public sealed class LinkOpenerTests : IDisposable
{
    private readonly string _home = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

    public void Dispose()
    {
        if (Directory.Exists(_home)) Directory.Delete(_home, recursive: true);
    }

    /// <param name="data">The folder in which this player's desktop keeps what belongs to programs.</param>
    /// <param name="start">How its entry names the way to the program there.</param>
    [Theory]
    [InlineData("müller@work", "{0}/müller@work/Twinsight/program/{1} -- %u")]
    [InlineData("""50% "of" $HOME\""", """
        env "{0}/50%% \\"of\\" \\$HOME\\\\/Twinsight/program/{1}" -- %u
        """)]
    public void A_desktop_learns_how_to_open_links_and_forgets_it_with_the_players_data(string data, string start)
    {
        if (!OperatingSystem.IsLinux()) return;
        string folder = Path.Combine(_home, data, "Twinsight"), entries = Path.Combine(_home, data, "applications");
        string entry = Path.Combine(entries, DesktopEntry.Id + ".desktop"), program = Path.GetFileName(Environment.ProcessPath!);
        Directory.CreateDirectory(folder);
        // The folder of the program was moved since.
        File.CreateSymbolicLink(Path.Combine(folder, "program"), "/nowhere");

        LinkOpener.MakeKnown(folder);
        string[] lines = File.ReadAllLines(entry);
        Assert.Contains("Exec=" + string.Format(null, start, _home, program), lines);
        Assert.Contains("MimeType=x-scheme-handler/twinsight;", lines);
        Assert.True(File.Exists(Path.Combine(folder, "program", program)));

        File.SetLastWriteTimeUtc(entry, DateTime.UnixEpoch);
        LinkOpener.MakeKnown(folder);
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(entry));

        LinkOpener.Forget(folder);
        Assert.Empty(Directory.GetFileSystemEntries(folder));
        Assert.False(File.Exists(entry));
    }
}
