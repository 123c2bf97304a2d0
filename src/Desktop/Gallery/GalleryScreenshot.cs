
namespace Twinsight.Desktop;

/// <summary>Draws a page of the gallery into a file, without a window.</summary>
internal static class GalleryScreenshot
{
    public static void Draw(GalleryPage page, Options options)
    {
        if (options.ShotFile is not { } file) throw new ArgumentException("No file was given.", nameof(options));
        var device = new Device { LanguageOverride = options.Language, DarkOverride = options.IsDark };
        using var headless = new Headless(options.ScreenSize, device: device);
        GalleryScreen.ShowOnly(page, options.Device);
        // Wait in real time, because sounds and levels are made in the background while the app's clock stands still.
        SpinWait.SpinUntil(static () => GameSounds.Running is not { IsBusy: true } && ShippedLevels.Running is not { IsBusy: true });
        // Wait for the opening animations of the page.
        headless.StepSeconds(1);
        headless.SavePicture(file);
    }
}
