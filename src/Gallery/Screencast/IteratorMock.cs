using System.Globalization;
using System.IO.Compression;

namespace Twinsight.Gallery.Screencast;

/// <summary>Saves the screenshots of a run to a folder named after the current time, and zips it at the end.</summary>
public class IteratorMock : IIteratorProvider
{
    // Characters that any system forbids in file names are replaced on all systems, because the screenshots are copied between them.
    private static readonly char[] Refused = [.. Path.GetInvalidFileNameChars(), .. "\\/:*?\"<>|"];

    private readonly List<(string Screen, string File)> _shots = [];
    private string _locale = "";

    /// <summary>The parent folder of all runs.</summary>
    public virtual string PathToSave => ".";

    /// <summary>The name of this run's folder and of its zip file.</summary>
    public string ScreencastName { get; private set; } = "";

    public string RunFolder => Path.Combine(PathToSave, ScreencastName);

    /// <summary>The screenshots taken in the current language, in order.</summary>
    public IReadOnlyList<(string Screen, string File)> Shots => _shots;

    /// <summary>Replaces characters that aren't allowed in a file name.</summary>
    public static string Clean(string name) => string.Join('_', name.Split(Refused));

    public override void PrepareFullScreenSet() =>
        ScreencastName = string.Create(CultureInfo.InvariantCulture, $"Screen Cast {App.Current.Clock.LocalNow:dd-MM-yyyy HH-mm}");

    public override void OnStartLocale(string locale)
    {
        _shots.Clear();
        _locale = locale;
        Log.Info($"Path: \n'{ScreencastName}'");
    }

    public override void OnScreenChanged(string screenName)
    {
        string name = Clean(screenName), locale = Clean(_locale);
        // A screen that is shown again must not overwrite its first screenshot.
        int earlier = _shots.Count(shot => Clean(shot.Screen) == name);
        string file = Mode == ScreenCasterGroupByMode.ScreenGroupBy
            ? Path.Combine(RunFolder, earlier == 0 ? name : $"{name} {earlier + 1}", locale + ".jpg")
            : Path.Combine(RunFolder, locale, $"{_shots.Count + 1}. {name}.jpg");
        using var picture = ScreenCopy.Take();
        Save(picture.Image, file);
        _shots.Add((screenName, file));
    }

    public override void OnFinished()
    {
        Log.Info($"All screens were captured: {ScreencastName} ({_shots.Count})");
        // The folder only exists if a screenshot was taken.
        if (!Directory.Exists(RunFolder)) return;
        string archive = RunFolder + ".zip";
        File.Delete(archive);
        // JPEG files are already compressed.
        ZipFile.CreateFromDirectory(RunFolder, archive, CompressionLevel.NoCompression, includeBaseDirectory: false);
    }

    /// <summary>Saves a picture as JPEG and creates missing folders.</summary>
    public static void Save(SKImage picture, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file) ?? ".");
        using var stream = File.Create(file);
        using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, 90);
        jpeg.SaveTo(stream);
    }
}

/// <summary>Saves the runs in the given folder, or else in the program's data folder.</summary>
public sealed class IteratorAndroid(string? folder = null) : IteratorMock
{
    public override string PathToSave { get; } = folder ?? App.Current.Files.DataFolder;
}
