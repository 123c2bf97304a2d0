/*
 * Runs TextsCheck on the folders "art/texts" and "src" below ArtFolder.Root, prints its
 * complaints, and returns 0 only if there are none.
 */
namespace Twinsight.Studio;

/// <summary>The command "texts", which reports texts that are missing or differ between the languages.</summary>
public static class TextsCommand
{
    public static int Run()
    {
        try
        {
            var complaints = TextsCheck.Run(Path.Combine(ArtFolder.Root, "art", "texts"), Path.Combine(ArtFolder.Root, "src"));
            foreach (var complaint in complaints) Console.WriteLine(complaint);
            if (complaints.Count == 0) Console.WriteLine("All texts exist in every language.");
            return complaints.Count == 0 ? 0 : 1;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or System.Text.Json.JsonException)
        {
            // Unreadable files give the same exit code as complaints, but their message goes to
            // the error stream.
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }
}
