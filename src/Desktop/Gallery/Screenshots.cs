using System.Diagnostics;
using Twinsight.Gallery.Screencast;
using Twinsight.Workshop;

namespace Twinsight.Desktop;

/// <summary>Takes pictures of all screens of the game without a window, and combines those of each language on a sheet.</summary>
internal static class Screenshots
{
    private const float SheetShape = 1.6f;

    /// <returns>Whether all screens were found and no text was missing.</returns>
    public static bool Take(string folder, Options options)
    {
        Directory.CreateDirectory(folder);
        int errors = 0;
        using var game = new Headless(options.ScreenSize);
        var languages = GalleryLanguage.Use().GetLanguagesListUnique();
        if (options.Language is { } only)
        {
            if (!languages.Contains(only)) throw new IOException($"There is no language '{only}'; use one of {string.Join(", ", languages)}.");
            languages = [only];
        }
        Log.Written += Count;
        var pages = GalleryPages.All.Where(page => page.IsScreen).ToArray();
        var writer = new IteratorAndroid(Path.GetFullPath(folder));
        var caster = IteratorListener.Instantiate().Node.Add(new ScreenCaster { Provider = writer });
        string language = "";
        int hung = 0;
        var sheets = new List<Task>();
        // The folder is named after the real time, but the pictures always show the same time, so that two runs can be compared.
        game.TimeShift = Process.GetCurrentProcess().StartTime.ToUniversalTime() - game.App.Clock.UtcNow;
        var run = caster.ScreencastAllScenes([.. GetForms(options).Select(Describe)], languages, Speak, () => Task.WaitAll(sheets),
            options.SortsByScreen ? ScreenCasterGroupByMode.ScreenGroupBy : ScreenCasterGroupByMode.LocaleGroupBy);
        game.TimeShift = default;
        while (!run.IsOver) game.Step();
        Log.Written -= Count;
        return errors == 0;

        void Count(LogLevel level, string text)
        {
            if (level == LogLevel.Error) errors++;
        }

        void Speak(string code)
        {
            (language, hung) = (code, 0);
            GalleryLanguage.Use(code);
        }

        IterationDescription Describe((DeviceForm Device, bool IsDark) form)
        {
            var size = (options with { RequestedDevice = form.Device }).ScreenSize;
            var screens = new TwinsightIterator(form.Device, form.IsDark, size, pages);
            return screens.Describe(() =>
            {
                var shots = writer.Shots.Skip(hung).Select(shot => (shot.Screen.Replace(", " + screens.Form, ""), shot.File)).ToArray();
                string sheet = Path.Combine(writer.RunFolder, $"{language}, {screens.Form}.jpg");
                // Create the sheet in the background while the next pictures are taken.
                sheets.Add(Task.Run(() => SaveSheet(shots, size, sheet)));
                hung = writer.Shots.Count;
            });
        }
    }

    private static IEnumerable<(DeviceForm Device, bool IsDark)> GetForms(Options options) =>
        from device in options.RequestedDevice is { } one ? [one] : Enum.GetValues<DeviceForm>()
        from isDark in options.IsDark is { } only ? (bool[])[only] : [false, true]
        select (device, isDark);

    /// <summary>Arranges pictures on a sheet that is slightly wider than high.</summary>
    private static void SaveSheet((string Name, string File)[] shots, Vector2 size, string sheet)
    {
        const int width = 360;
        float shape = size.X / size.Y;
        int columns = Math.Max(1, (int)MathF.Round(MathF.Sqrt(shots.Length * SheetShape / shape)));
        var prints = shots.Select(shot => new LabelledPicture(shot.Name, () => SKBitmap.Decode(shot.File)));
        using var wall = new ContactSheet(width, (int)(width / shape)).Paint([.. prints.Chunk(columns)]);
        using var picture = SKImage.FromBitmap(wall);
        IteratorMock.Save(picture, sheet);
    }
}
