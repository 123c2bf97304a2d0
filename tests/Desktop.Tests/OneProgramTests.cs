using System.Threading.Channels;

namespace Twinsight.Desktop.Tests;

public sealed class OneProgramTests : IDisposable
{
    private readonly string _folder = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

    public void Dispose()
    {
        foreach (var folder in new[] { _folder + "-link", _folder, _folder + "-other" })
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_later_start_hands_its_link_to_the_running_program()
    {
        var links = Channel.CreateUnbounded<string>();
        using (var first = await OneProgram.Claim(_folder, ""))
        {
            Assert.NotNull(first);
            first.Listen(link => Task.FromResult(links.Writer.TryWrite(link)));
            // Windows lets few people make links.
            string sameFolder = OperatingSystem.IsWindows() ? _folder : Directory.CreateSymbolicLink(_folder + "-link", _folder).FullName;
            foreach (var link in new[] { "twinsight://liveops?eventtype=themed", "", "twinsight://ünïcödé" })
            {
                Assert.Null(await OneProgram.Claim(sameFolder + Path.DirectorySeparatorChar, link));
                Assert.Equal(link, await links.Reader.ReadAsync());
            }
            using var elsewhere = await OneProgram.Claim(_folder + "-other", "");
            Assert.NotNull(elsewhere);
        }
        using var next = await OneProgram.Claim(_folder, "");
        Assert.NotNull(next);
    }

    /// <param name="refused">What can't be written in, below the folder that was chosen.</param>
    [Theory]
    [InlineData("")]
    [InlineData("data")]
    public async Task Whoever_has_no_folder_to_keep_anything_in_hears_what_to_do(string refused)
    {
        string chosen = Path.Combine(_folder, "chosen"), file = Path.Combine(chosen, refused);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(file))!); // it has one
        await File.WriteAllTextAsync(Path.TrimEndingDirectorySeparator(file), "");
        var error = await Assert.ThrowsAsync<IOException>(() => OneProgram.Claim(chosen, ""));
        Assert.Contains($"'{chosen}'", error.Message);
        Assert.Contains("--data", error.Message);
        File.Delete(Path.TrimEndingDirectorySeparator(file));
        using var next = await OneProgram.Claim(chosen, "");
        Assert.NotNull(next);
    }

    [Fact]
    public async Task A_start_waits_for_the_end_of_a_program_that_closes()
    {
        // This test goes on beside the program that listens, as another one would.
        var asked = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var closing = await OneProgram.Claim(_folder, "");
        Assert.NotNull(closing);
        closing.Listen(_ =>
        {
            asked.TrySetResult();
            return Task.FromResult(false);
        });
        var later = OneProgram.Claim(_folder, "twinsight://liveops");
        await asked.Task;
        Assert.False(later.IsCompleted);
        closing.Dispose();
        using var next = await later;
        Assert.NotNull(next);
    }

    [Fact]
    public async Task What_another_user_has_put_in_the_place_of_the_pipe_ends_no_start()
    {
        Directory.CreateDirectory(_folder);
        string pipe = Path.Combine(_folder, "pipe");
        // The system refuses to follow it, as it refuses to open another user's pipe; but this also to an administrator.
        if (!OperatingSystem.IsWindows()) File.CreateSymbolicLink(pipe, pipe);
        Assert.False(await OneProgram.TryHandOver(pipe, "", TestContext.Current.CancellationToken));
    }

    [Fact]
    public async Task Of_many_starts_at_once_one_goes_on()
    {
        var starts = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Task.Run(async () =>
        {
            var program = await OneProgram.Claim(_folder, "");
            program?.Listen(_ => Task.FromResult(true));
            return program;
        })));
        Assert.Single(starts, program => program != null);
        foreach (var program in starts) program?.Dispose();
    }
}
