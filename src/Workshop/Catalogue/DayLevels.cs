using System.Globalization;
using System.Text.Json;
using Twinsight.Framework.Core;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>The levels of the daily challenge: for each day of the year an easy, a middling and a hard one, the same in every year.</summary>
/// <remarks>
/// The first shows the season, the others something that fits at any time. What the ladder shows in a player's first hours is left to it:
/// else the day's picture would return there on the same evening.
/// </remarks>
public sealed class DayLevels
{
    /// <summary>Where they lie on the content server, such as "dc/2024_05_03_1".</summary>
    public const string Folder = "dc/";

    /// <summary>The list by which the game knows them.</summary>
    public const string ListName = "dc_10.json";

    // A leap year, so that 29 February has its levels too. It begins with the spring, for then no season is cut in two.
    private const int Year = 2024;
    private static readonly DateTime FirstOfSpring = new(Year, 3, 1);
    private static readonly string[] Seasons = ["spring", "summer", "autumn", "winter"];

    private static readonly float[] Difficulties = [0.15f, 0.45f, 0.75f];

    private readonly Lazy<LevelRow[]> _rows;

    public DayLevels(string levelsFolder) : this(new Lazy<List<LevelSource>>(() => LevelCatalogue.PicturesInOrder(levelsFolder))) { }

    /// <param name="pictures">All that there are, in the order in which players first meet them.</param>
    public DayLevels(Lazy<List<LevelSource>> pictures) => _rows = new Lazy<LevelRow[]>(() =>
    [
        .. Seasons.Select(season => new LevelRow(season, Later(pictures.Value, picture => picture.Seasons.Contains(season, StringComparison.Ordinal)))),
        new LevelRow("days", Apart(Later(pictures.Value, static picture => picture.Seasons.Length == 0))),
    ]);

    /// <summary>By which the game knows all levels, in the order in which they are played.</summary>
    public static IEnumerable<string> Addresses => Enumerable.Range(0, 366 * Difficulties.Length).Select(static level =>
        string.Create(CultureInfo.InvariantCulture, $"/{Folder}{new DateTime(Year, 1, 1).AddDays(level / Difficulties.Length):yyyy_MM_dd}_{level % Difficulties.Length + 1}"));

    /// <summary>The game's list, as JSON.</summary>
    public static string List =>
        JsonSerializer.Serialize(new { levels = Addresses.Select(static (url, i) => new { url, s = i % Difficulties.Length + 1 }) }, JsonFormat.Standard);

    /// <summary>By the names that scenes use for seasons.</summary>
    public static string SeasonOf(DateTime day) => Seasons[SeasonNumber(day)];

    /// <summary>The level with a name such as "2024_05_03_1", or null when there is none. The name may come from outside.</summary>
    public LevelSource? Find(string name)
    {
        int end = name.LastIndexOf('_');
        if (end < 0 || !DateTime.TryParseExact(name[..end], "yyyy_MM_dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) || date.Year != Year)
            return null;
        int place = Array.IndexOf(["1", "2", "3"], name[(end + 1)..]);
        return place < 0 ? null : Find(date, place);
    }

    /// <summary>The pictures that a day shows.</summary>
    public IEnumerable<string> PicturesOn(DateTime day) =>
        Difficulties.Select((_, place) => Find(new DateTime(Year, day.Month, day.Day), place).Picture);

    /// <summary>
    /// Those that fit, without the first third of all, through which a new player climbs in an hour or two; nor the same places at another hour,
    /// as long as that leaves more than half. All where no others fit.
    /// </summary>
    private static List<LevelSource> Later(List<LevelSource> pictures, Predicate<LevelSource> fits)
    {
        var met = LevelCatalogue.WhenMet(pictures);
        var later = pictures[(pictures.Count / 3)..].FindAll(fits);
        var elsewhere = later.FindAll(picture => met[picture.Place] >= 1 / 3f);
        return elsewhere.Count > later.Count / 2 ? elsewhere : later.Count > 0 ? later : pictures.FindAll(fits);
    }

    /// <summary>The hours of a place as far apart as they can be, from the last picture to the first too: a row begins anew after its end.</summary>
    private static List<LevelSource> Apart(List<LevelSource> pictures)
    {
        var places = pictures.GroupBy(static picture => picture.Place).Select(static place => place.ToArray()).ToArray();
        return [.. places.SelectMany((hours, i) => hours.Select((picture, hour) => (Picture: picture, When: (hour + (float)i / places.Length) / hours.Length)))
            .OrderBy(static picture => picture.When).Select(static picture => picture.Picture)];
    }

    private LevelSource Find(DateTime date, int place)
    {
        int day = ((date - FirstOfSpring).Days + 366) % 366;
        return place == 0
            ? _rows.Value[SeasonNumber(date)].Level(day, Difficulties[0])
            : _rows.Value[^1].Level(day * 2 + place - 1, Difficulties[place]);
    }

    private static int SeasonNumber(DateTime day) => (day.Month + 9) % 12 / 3;
}
