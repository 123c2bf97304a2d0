using System.Globalization;
using System.Text.Json;
using Twinsight.Framework.Core;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>The levels of the daily challenge: an easy, a medium and a hard one for each day, the same in every year.</summary>
/// <remarks>
/// The first level shows the season, the others a picture that fits at any time. Pictures that new players see on the ladder in their first hours are left out,
/// because they would return on the same day.
/// </remarks>
public sealed class DayLevels
{
    /// <summary>The levels' folder on the content server, as in "dc/2024_05_03_1".</summary>
    public const string Folder = "dc/";

    /// <summary>The name of the game's list of these levels.</summary>
    public const string ListName = "dc_10.json";

    // A leap year, so that 29 February has levels too. It begins with spring, so that no season is split in two.
    private const int Year = 2024;
    private static readonly DateTime FirstOfSpring = new(Year, 3, 1);
    private static readonly string[] Seasons = ["spring", "summer", "autumn", "winter"];

    private static readonly float[] Difficulties = [0.15f, 0.45f, 0.75f];

    private readonly Lazy<LevelSeries[]> _series;

    public DayLevels(string levelsFolder) : this(new Lazy<List<LevelSource>>(() => LevelCatalogue.PicturesInOrder(levelsFolder))) { }

    /// <param name="pictures">All pictures, in the order in which players first see them.</param>
    public DayLevels(Lazy<List<LevelSource>> pictures) => _series = new Lazy<LevelSeries[]>(() =>
    [
        .. Seasons.Select(season => new LevelSeries(season,
            ExcludeEarly(pictures.Value, picture => picture.Seasons.Contains(season, StringComparison.Ordinal)))),
        new LevelSeries("days", SpreadHours(ExcludeEarly(pictures.Value, static picture => picture.Seasons.Length == 0))),
    ]);

    /// <summary>The addresses of all levels, in the order in which they are played.</summary>
    public static IEnumerable<string> Addresses => Enumerable.Range(0, 366 * Difficulties.Length).Select(static level =>
        string.Create(CultureInfo.InvariantCulture, $"/{Folder}{new DateTime(Year, 1, 1).AddDays(level / Difficulties.Length):yyyy_MM_dd}_{level % Difficulties.Length + 1}"));

    /// <summary>The game's list of these levels, as JSON.</summary>
    public static string List =>
        JsonSerializer.Serialize(new { levels = Addresses.Select(static (url, i) => new { url, s = i % Difficulties.Length + 1 }) }, JsonFormat.Standard);

    /// <summary>Returns the season of a day, as it is called in scene files.</summary>
    public static string SeasonOf(DateTime day) => Seasons[SeasonNumber(day)];

    /// <summary>Returns the level with a name such as "2024_05_03_1", or null if there is none. The name may be any text from outside.</summary>
    public LevelSource? Find(string name)
    {
        int end = name.LastIndexOf('_');
        if (end < 0 || !DateTime.TryParseExact(name[..end], "yyyy_MM_dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) || date.Year != Year)
            return null;
        int place = Array.IndexOf(["1", "2", "3"], name[(end + 1)..]);
        return place < 0 ? null : Find(date, place);
    }

    /// <summary>Returns the pictures of a day's levels.</summary>
    public IEnumerable<string> PicturesOn(DateTime day) =>
        Difficulties.Select((_, place) => Find(new DateTime(Year, day.Month, day.Day), place).Picture);

    /// <summary>
    /// Returns the matching pictures without the first third of the ladder, which new players complete in an hour or two. Also leaves out the places of that
    /// third at another hour, if more than half of the pictures remain. If nothing remains, returns all matching pictures.
    /// </summary>
    private static List<LevelSource> ExcludeEarly(List<LevelSource> pictures, Predicate<LevelSource> fits)
    {
        var met = LevelCatalogue.GetFirstAppearances(pictures);
        var later = pictures[(pictures.Count / 3)..].FindAll(fits);
        var elsewhere = later.FindAll(picture => met[picture.Place] >= 1 / 3f);
        return elsewhere.Count > later.Count / 2 ? elsewhere : later.Count > 0 ? later : pictures.FindAll(fits);
    }

    /// <summary>
    /// Orders the pictures so that the hours of each place are as far apart as possible, also from the last picture to the first, because the series repeats.
    /// </summary>
    private static List<LevelSource> SpreadHours(List<LevelSource> pictures)
    {
        var places = pictures.GroupBy(static picture => picture.Place).Select(static place => place.ToArray()).ToArray();
        return [.. places.SelectMany((hours, i) => hours.Select((picture, hour) => (Picture: picture, When: (hour + (float)i / places.Length) / hours.Length)))
            .OrderBy(static picture => picture.When).Select(static picture => picture.Picture)];
    }

    private LevelSource Find(DateTime date, int place)
    {
        int day = ((date - FirstOfSpring).Days + 366) % 366;
        return place == 0
            ? _series.Value[SeasonNumber(date)].Level(day, Difficulties[0])
            : _series.Value[^1].Level(day * 2 + place - 1, Difficulties[place]);
    }

    private static int SeasonNumber(DateTime day) => (day.Month + 9) % 12 / 3;
}
