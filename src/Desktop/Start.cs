using Twinsight.Desktop.Sounds;

namespace Twinsight.Desktop;

/// <summary>Opens the window and everything that runs in it.</summary>
internal static class Start
{
    public static void OpenWindow(Options options, IReadOnlyList<string> arguments)
    {
        using var only = OneProgram.Claim(options.DataFolder, options.Link);
        if (only == null)
        {
            Console.WriteLine("Twinsight is running already with these files; it comes to the front.");
            return;
        }
        using var icon = DrawIcon(256);
        using var window = new Window("Twinsight", options.Size ?? new Vector2(1280, 960), new Vector2(640, 480), icon);
        var device = new DesktopDevice(window) { Arguments = arguments, OnlyLanguage = options.Language, OnlyDark = options.IsDark };
        device.OpenLink(options.Link);
        using var app = new App(new AppOptions { DataFolder = options.DataFolder, Size = window.Size, Density = window.Density, Device = device });
        DesktopModules.Install(PlatformSettings.Load(), new PlayerPanels());
        GameServers.Start(ShippedSettings.Read<ServerAddresses>("servers"));
        app.Sound.OpenDevice();
        app.Routines.Run(StartSounds());
        ClickSound.Player = () => PlaybackController.PlaySound("Click");
        only.Listen(link =>
        {
            app.MainThread.Post(() => device.OpenLink(link));
            window.Show();
        });
        GalleryScreen.Show(options.Device);
        var times = options.Frames is { } count ? new FrameTimes(count) : null;
        window.Run(app, times);
        if (times != null) Console.WriteLine(times);
        if (app.Failure is { } failure) throw new IOException(failure);
    }

    // After the first picture, which reading all scores would hold up.
    private static IEnumerator<Wait> StartSounds()
    {
        yield return Wait.Frames(2);
        PlaybackController.AddSettings(GameSounds.Start().Settings);
    }

    private static SKBitmap DrawIcon(int size)
    {
        var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        bitmap.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint();
        if (Icons.Get("app-icon") is { } icon) icon.Draw(canvas, new SKRect(0, 0, icon.Size.X, icon.Size.Y), new SKRect(0, 0, size, size), paint);
        return bitmap;
    }
}
