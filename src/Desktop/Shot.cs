using Twinsight.Desktop.Gallery;
using Twinsight.Desktop.Levels;
using Twinsight.Desktop.Sounds;

namespace Twinsight.Desktop;

/// <summary>Draws one page of the gallery into a file, without a window.</summary>
internal static class Shot
{
    public static void Draw(Options options)
    {
        if (options is not { Shot: { } page, ShotFile: { } file }) throw new ArgumentException("No page and file were given.", nameof(options));
        var device = new Device { OnlyLanguage = options.Language, OnlyDark = options.IsDark };
        using var headless = new Headless(options.Size ?? (options.IsPhone ? new Vector2(450, 800) : new Vector2(1280, 960)), device: device);
        GalleryScreen.ShowOnly(GalleryPages.Find(page), options);
        // Sounds and levels are made beside the app, whose own time stands still here.
        while (GameSounds.Running is { IsBusy: true } || LevelShelf.Running is { IsBusy: true }) Thread.Sleep(10);
        // Long enough for what moves when a page opens.
        headless.StepSeconds(1);
        headless.SavePicture(file);
    }
}
