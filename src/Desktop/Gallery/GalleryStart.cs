/*
 * Chooses one action from the options: list the pages, take screenshots into a folder, draw one
 * page, or open the window. The first that applies wins.
 */
namespace Twinsight.Desktop;

/// <summary>Runs the gallery's command line options. The players' version doesn't contain the gallery.</summary>
internal static class GalleryStart
{
    /// <returns>The program's exit code.</returns>
    public static int Run(Options options, IReadOnlyList<string> arguments)
    {
        GalleryPage? page = null;
        // Looks the name up before any action, so a misspelled page stops even a plain listing.
        // Shot goes before FirstPage.
        if ((options.Shot ?? options.FirstPage) is { } name && (page = GalleryPages.Find(name)) == null)
            throw new OptionException($"The gallery has no page '{name}'; --pages lists them.");
        if (options.ListsPages) Console.WriteLine(string.Join(Environment.NewLine, GalleryPages.All.Select(p => p.Name)));
        else if (options.Screenshots is { } folder) return Screenshots.Take(folder, options) ? 0 : 1;
        else if (options.Shot != null && page != null) GalleryScreenshot.Draw(page, options);
        else Start.OpenWindow(options, arguments, () => GalleryScreen.Show(options.Device, page));
        return 0;
    }
}
