namespace Twinsight.Desktop.Tests;

public sealed class OneProgramTests
{
    private readonly string _folder = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

    [Fact]
    public async Task A_later_start_hands_its_link_to_the_running_program()
    {
        var links = System.Threading.Channels.Channel.CreateUnbounded<string>();
        using (var first = OneProgram.Claim(_folder, ""))
        {
            Assert.NotNull(first);
            first.Listen(link => links.Writer.TryWrite(link));
            foreach (var link in new[] { "twinsight://liveops?eventtype=themed", "", "twinsight://ünïcödé" })
            {
                Assert.Null(OneProgram.Claim(_folder + Path.DirectorySeparatorChar, link));
                Assert.Equal(link, await links.Reader.ReadAsync());
            }
            using var elsewhere = OneProgram.Claim(_folder + "-other", "");
            Assert.NotNull(elsewhere);
        }
        using var next = OneProgram.Claim(_folder, "");
        Assert.NotNull(next);
    }
}
