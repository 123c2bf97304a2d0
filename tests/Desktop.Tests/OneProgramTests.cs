/*
 * Checks that only one program at a time can hold a data folder. SingleInstance.Claim returns an
 * object to the start that may continue, and null to one whose link was taken by the running
 * program. The holder answers links through the function given to Listen, and disposing it frees
 * the folder for the next claim. The tests let such starts follow, overlap or fail.
 */
using System.Threading.Channels;

namespace Twinsight.Desktop.Tests;

public sealed class OneProgramTests : IDisposable
{
    /// <summary>
    /// Most tests leave it to Claim to create this folder.
    /// </summary>
    private readonly string _folder = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

    public void Dispose()
    {
        // The link goes first, because Directory.Exists is false for a link whose target is gone,
        // and it would be left behind.
        foreach (var folder in new[] { _folder + "-link", _folder, _folder + "-other" })
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_second_start_sends_its_link_to_the_running_program()
    {
        var links = Channel.CreateUnbounded<string>();
        using (var first = await SingleInstance.Claim(_folder, ""))
        {
            Assert.NotNull(first);
            // TryWrite succeeds on this open, unbounded channel, so every link is answered with
            // true, which means accepted.
            first.Listen(link => Task.FromResult(links.Writer.TryWrite(link)));
            // On Windows few users may create symbolic links.
            string sameFolder = OperatingSystem.IsWindows() ? _folder : Directory.CreateSymbolicLink(_folder + "-link", _folder).FullName;
            foreach (var link in new[] { "twinsight://liveops?eventtype=themed", "", "twinsight://ünïcödé" })
            {
                // The folder is written differently here, through a link and with a separator at
                // the end, but must still lead to the same running program.
                Assert.Null(await SingleInstance.Claim(sameFolder + Path.DirectorySeparatorChar, link));
                Assert.Equal(link, await links.Reader.ReadAsync());
            }
            using var elsewhere = await SingleInstance.Claim(_folder + "-other", "");
            Assert.NotNull(elsewhere);
        }
        using var next = await SingleInstance.Claim(_folder, "");
        Assert.NotNull(next);
    }

    /// <param name="refused">The path inside the chosen folder that can't be written.</param>
    [Theory]
    [InlineData("")]
    [InlineData("data")]
    public async Task Without_a_writable_data_folder_the_error_says_what_to_do(string refused)
    {
        // An empty value makes the chosen folder itself the obstacle, while "data" puts the
        // obstacle inside it.
        string chosen = Path.Combine(_folder, "chosen"), file = Path.Combine(chosen, refused);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(file))!); // every path here has a parent folder
        // A file stands where a folder is needed, which fails whatever rights the user has.
        await File.WriteAllTextAsync(Path.TrimEndingDirectorySeparator(file), "");
        var error = await Assert.ThrowsAsync<IOException>(() => SingleInstance.Claim(chosen, ""));
        Assert.Contains($"'{chosen}'", error.Message);
        Assert.Contains("--data", error.Message);
        File.Delete(Path.TrimEndingDirectorySeparator(file));
        // The failed attempt must not keep anything locked, so the same claim works once the
        // obstacle is gone.
        using var next = await SingleInstance.Claim(chosen, "");
        Assert.NotNull(next);
    }

    [Fact]
    public async Task A_start_waits_until_a_closing_program_has_ended()
    {
        // The test continues on another thread, like a second program.
        var asked = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var closing = await SingleInstance.Claim(_folder, "");
        Assert.NotNull(closing);
        // The answer false refuses the link, as a closing program does. The later start must then
        // neither give up nor continue, but wait for the folder.
        closing.Listen(_ =>
        {
            asked.TrySetResult();
            return Task.FromResult(false);
        });
        var later = SingleInstance.Claim(_folder, "twinsight://liveops");
        await asked.Task;
        // The link has been refused by now, yet the first program still holds the folder until the
        // Dispose below.
        Assert.False(later.IsCompleted);
        closing.Dispose();
        using var next = await later;
        Assert.NotNull(next);
    }

    [Fact]
    public async Task A_foreign_file_in_place_of_the_pipe_does_not_stop_the_start()
    {
        Directory.CreateDirectory(_folder);
        string pipe = Path.Combine(_folder, "pipe");
        // A link to itself can't be opened, like the pipe of another user, and this fails even for an administrator.
        if (!OperatingSystem.IsWindows()) File.CreateSymbolicLink(pipe, pipe);
        // A pipe that can't be opened must give false and not an exception. On Windows no file is
        // made, so there the call meets a missing pipe.
        Assert.False(await SingleInstance.TrySendLink(pipe, "", TestContext.Current.CancellationToken));
    }

    [Fact]
    public async Task Of_many_simultaneous_starts_only_one_continues()
    {
        // Task.Run puts the starts on several threads, so that they really compete.
        var starts = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Task.Run(async () =>
        {
            var program = await SingleInstance.Claim(_folder, "");
            // The winner has to listen, because the other seven end only when their links are
            // accepted.
            program?.Listen(_ => Task.FromResult(true));
            return program;
        })));
        Assert.Single(starts, program => program != null);
        // Disposed only after all starts have ended. Earlier, the freed folder could let a second
        // one win.
        foreach (var program in starts) program?.Dispose();
    }
}
