using System.Globalization;

namespace Twinsight.Desktop;

/// <summary>The options of the command line.</summary>
public sealed record Options
{
    public const string Help = """
        Twinsight: find what differs between two pictures.

        Usage: Twinsight [options] [link]

          --data DIR             keep all files of the program in DIR. The folder must be new or
                                 empty at first, and belong to the program alone
          --size WxH             the window's size, such as 1280x960; by default as last time
          --device tablet|upright|phone
                                 the screens for a tablet in landscape (default) or portrait,
                                 or for a phone
          --theme light|dark     the colours, for this start only
          --language CODE        the language, such as en or de, for this start only
          --menu library|classic|art
                                 the way to play, for this start only: a library of levels, one
                                 level after the other, or art pictures that keys open. A file
                                 platform.json in the data folder sets single remote values
          --awake                keep running while another window has the focus
          --ask                  for scripted players: answer each line on standard input with
                                 what can be seen and pressed, as JSON. Positions are pixels
                                 from the window's top left corner
          --frames N             end after N frames, and print how long they and the start took
          --help                 print this help
          -- [LINK]              treat the rest only as a link, never as an option; the desktop
                                 starts the program like this when a link is clicked

        Only in builds with the gallery:

          --gallery [PAGE]       show every element and screen by itself
          --pages                print the names of the gallery's pages
          --shot PAGE --out FILE.png
                                 draw one page into a file, without a window
          --screenshots DIR      take pictures of all screens, in every combination of device,
                                 theme and language that the other options leave open
          --by-screen            sort them by screen instead of by language
        """;

    private static readonly string PlayersFolder = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Twinsight");

    public string DataFolder { get; init; } = PlayersFolder;

    /// <summary>The requested window size; null for the default of the device.</summary>
    public Vector2? Size { get; init; }

    /// <summary>The requested device; null for the default, which differs between the parts of the program.</summary>
    public DeviceForm? RequestedDevice { get; init; }

    public DeviceForm Device => RequestedDevice ?? DeviceForm.Tablet;

    /// <summary>The requested size, or a suitable one for the device.</summary>
    public Vector2 ScreenSize => Size ?? Device switch
    {
        DeviceForm.Phone => new Vector2(450, 800),
        DeviceForm.Upright => new Vector2(960, 1280),
        _ => new Vector2(1280, 800),
    };

    /// <summary>Whether to use dark colours; null for the system's setting.</summary>
    public bool? IsDark { get; init; }

    public string? Language { get; init; }

    /// <summary>The requested way to play (library, classic or art); empty for the player's own choice.</summary>
    public string Menu { get; init; } = "";

    /// <summary>Whether any option needs the gallery.</summary>
    public bool IsGalleryRequested => ShowsGallery || ListsPages || Shot != null || Screenshots != null;

    /// <summary>Whether a script has started the program, so that nobody may be there to close an error message.</summary>
    public bool IsAutomated => ShouldReportScreen || ShouldRunInBackground || Frames != null || IsGalleryRequested;

    /// <summary>Whether a player has started the program normally, not for a test.</summary>
    public bool IsStartedByPlayer => DataFolder == PlayersFolder && !IsAutomated;

    public bool ShowsGallery { get; init; }

    /// <summary>The page on which the gallery opens; null for the first one.</summary>
    public string? FirstPage { get; init; }

    public bool ListsPages { get; init; }

    public bool ShowsHelp { get; init; }

    /// <summary>The gallery page to draw into <see cref="ShotFile"/>.</summary>
    public string? Shot { get; init; }

    public string? ShotFile { get; init; }

    /// <summary>The folder for pictures of all screens; null for none.</summary>
    public string? Screenshots { get; init; }

    public bool SortsByScreen { get; init; }

    public int? Frames { get; init; }

    /// <summary>Whether the game keeps running while another window has the focus.</summary>
    public bool ShouldRunInBackground { get; init; }

    /// <summary>Whether to answer questions about the screen on the standard input, for scripted players.</summary>
    public bool ShouldReportScreen { get; init; }

    /// <summary>The link to open; empty for none.</summary>
    public string Link { get; init; } = "";

    /// <summary>Parses the command line. Throws an <see cref="OptionException"/> when it is invalid.</summary>
    public static Options Parse(IReadOnlyList<string> arguments)
    {
        var options = new Options();
        for (int i = 0; i < arguments.Count; i++)
        {
            var name = arguments[i];
            // The text after "--" is a link from outside, such as a web page. Never read it as an option.
            if (name == "--") return options with { Link = arguments.Skip(i + 1).FirstOrDefault(Engine.Device.IsLink, "") };
            string Value() => ValueIfAny() is var value && !string.IsNullOrWhiteSpace(value) ? value : throw new OptionException($"{name} needs a value after it.");
            string? ValueIfAny() => i + 1 < arguments.Count && !arguments[i + 1].StartsWith("--", StringComparison.Ordinal) ? arguments[++i] : null;
            options = name switch
            {
                "--data" => options with { DataFolder = ReadFolder(Value()) },
                "--size" => options with { Size = ReadSize(Value()) },
                "--device" => options with { RequestedDevice = (DeviceForm)Choose(name, Value(), "tablet", "upright", "phone") },
                "--theme" => options with { IsDark = Choose(name, Value(), "light", "dark") == 1 },
                "--language" => options with { Language = Value() },
                "--menu" => options with { Menu = ReadMenu(Value()) },
                "--gallery" => options with { ShowsGallery = true, FirstPage = ValueIfAny() },
                "--pages" => options with { ListsPages = true },
                "--shot" => options with { Shot = Value() },
                "--out" => options with { ShotFile = Value() },
                "--screenshots" => options with { Screenshots = Value() },
                "--by-screen" => options with { SortsByScreen = true },
                "--awake" => options with { ShouldRunInBackground = true },
                "--ask" => options with { ShouldReportScreen = true },
                "--frames" => options with { Frames = ReadCount(name, Value()) },
                "--help" or "-h" => options with { ShowsHelp = true },
                _ when Engine.Device.IsLink(name) => options with { Link = name },
                _ => throw new OptionException($"There is no option '{name}'."),
            };
        }
        if (options.Shot != null != (options.ShotFile != null)) throw new OptionException("--shot and --out must be used together.");
        return options;
    }

    /// <summary>Returns the index of a value in the list of allowed values.</summary>
    private static int Choose(string name, string value, params string[] values) => Array.IndexOf(values, value) is var index and >= 0
        ? index
        : throw new OptionException($"{name} must be {string.Join(" or ", values)}, not '{value}'.");

    private static string ReadMenu(string value) =>
        value is "library" or "classic" or "art" ? value : throw new OptionException($"--menu must be library, classic or art, not '{value}'.");

    private static int ReadCount(string name, string value) =>
        int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out int count) && count > 0
            ? count
            : throw new OptionException($"{name} needs a number above 0, not '{value}'.");

    /// <summary>Rejects a folder that contains other files, because the program deletes old files in its data folder.</summary>
    private static string ReadFolder(string value)
    {
        // Ignore hidden files, which an otherwise empty folder may contain.
        var seen = new EnumerationOptions();
        string?[] names = Directory.Exists(value) ? [.. Directory.EnumerateFileSystemEntries(value, "*", seen).Select(Path.GetFileName)] : [];
        if (names is [] or [PlatformSettings.FileName] || names.Contains(SingleInstance.LockName) || names.Contains(Files.PreferencesName)) return value;
        throw new OptionException($"--data needs a folder for this program alone, but '{value}' contains other files: use a new or empty folder.");
    }

    private static Vector2 ReadSize(string value)
    {
        var parts = value.Split('x');
        if (parts.Length == 2 && int.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out int width)
            && int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out int height)
            && width is > 0 and <= 16384 && height is > 0 and <= 16384)
            return new Vector2(width, height);
        throw new OptionException($"--size needs a value like 1280x960, not '{value}'.");
    }
}
