/*
 * Provides a temporary folder that is deleted with its contents on disposal, and finds the real
 * scores by climbing from the folder of the running tests until a parent contains art/sound.
 */
namespace Twinsight.Workshop.Tests.Sound;

/// <summary>A temporary folder for rendered sounds, and the location of the game's real scores.</summary>
internal sealed class ScoreFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("twinsight-sound-").FullName;

    public static string Real()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            // The property Path hides the class of the same name here, hence the full name.
            string scores = System.IO.Path.Combine(folder.FullName, "art", "sound");
            if (Directory.Exists(scores))
                return scores;
        }
        throw new DirectoryNotFoundException("there is no art/sound above the folder of the tests: run them inside the repository");
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
