
namespace Twinsight.Desktop;

/// <summary>Draws one page of the gallery into a file, without a window.</summary>
internal static class Shot
{
    public static void Draw(GalleryPage page, Options options)
    {
        if (options.ShotFile is not { } file) throw new ArgumentException("No file was given.", nameof(options));
        var device = new Device { OnlyLanguage = options.Language, OnlyDark = options.IsDark };
        using var headless = new Headless(options.ScreenSize, device: device);
        GalleryScreen.ShowOnly(page, options.Device);
        // Sounds and levels are made beside the app, whose own time stands still here.
        SpinWait.SpinUntil(static () => GameSounds.Running is not { IsBusy: true } && LevelShelf.Running is not { IsBusy: true });
        // Long enough for what moves when a page opens.
        headless.StepSeconds(1);
        headless.SavePicture(file);
    }
}
