using System.Globalization;
using System.IO.Compression;

namespace Twinsight.Gallery.Screencast;

/// <summary>Writes the pictures of a run into a folder that is named after its time, and packs that at the end.</summary>
public class IteratorMock : IIteratorProvider
{
    // What some system refuses in a name must not stand there on any: the pictures travel.
    private static readonly char[] Refused = [.. Path.GetInvalidFileNameChars(), .. "\\/:*?\"<>|"];

    private readonly List<(string Screen, string File)> _shots = [];
    private string _locale = "";

    /// <summary>The folder in which runs are kept.</summary>
    public virtual string PathToSave => ".";

    /// <summary>The name of this run, which is that of its folder and of its archive.</summary>
    public string ScreencastName { get; private set; } = "";

    public string RunFolder => Path.Combine(PathToSave, ScreencastName);

    /// <summary>The pictures in the current language, in their order.</summary>
    public IReadOnlyList<(string Screen, string File)> Shots => _shots;

    /// <summary>A name as it can stand in a file's.</summary>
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
        // A screen that comes again must not take the place of its first picture.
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
        Log.Info($"All screens was captured: {ScreencastName} ({_shots.Count})");
        // Without a picture there is no folder.
        if (!Directory.Exists(RunFolder)) return;
        string archive = RunFolder + ".zip";
        File.Delete(archive);
        // The pictures are packed as well as they can be.
        ZipFile.CreateFromDirectory(RunFolder, archive, CompressionLevel.NoCompression, includeBaseDirectory: false);
    }

    /// <summary>Writes a picture as JPEG, and makes the folders on the way to it.</summary>
    public static void Save(SKImage picture, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file) ?? ".");
        using var stream = File.Create(file);
        using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, 90);
        jpeg.SaveTo(stream);
    }
}

/// <summary>Keeps the runs where they are asked for, else in the program's own data.</summary>
public sealed class IteratorAndroid(string? folder = null) : IteratorMock
{
    public override string PathToSave { get; } = folder ?? App.Current.Files.DataFolder;
}
