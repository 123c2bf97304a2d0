using System.Numerics;
using SkiaSharp;
using Twinsight.Desktop.Gallery;
using Twinsight.Desktop.Levels;
using Twinsight.Desktop.Sounds;
using Twinsight.Engine;

namespace Twinsight.Desktop;

/// <summary>Draws one page of the gallery into a file, without a window.</summary>
internal static class Shot
{
    public static void Draw(Options options)
    {
        if (options is not { Shot: { } page, ShotFile: { } file }) throw new ArgumentException("No page and file were given.", nameof(options));
        using var headless = new Headless(options.Size ?? Start.UsualSize(options));
        GalleryScreen.ShowOnly(GalleryPages.Find(page), options);
        // Sounds and levels are made beside the app, whose own time stands still here.
        while (GameSounds.Running is { IsBusy: true } || LevelShelf.Running is { IsBusy: true }) Thread.Sleep(10);
        // Long enough for what moves when a page opens.
        headless.StepSeconds(1);
        using var picture = headless.Picture();
        using var stream = File.Create(file);
        picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
