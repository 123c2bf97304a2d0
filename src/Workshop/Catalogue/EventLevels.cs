using System.Globalization;
using System.IO.Compression;
using System.Text.Json;
using Twinsight.Framework.Core;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>The levels of live events. Each week has its own, which start easy and get harder.</summary>
/// <remarks><see cref="EventPlan"/> selects each week's pictures. Whenever a picture returns, its differences are new.</remarks>
public sealed class EventLevels
{
    /// <summary>The levels' folder on the content server, as in "events/156-0_1".</summary>
    public const string Folder = "events/";

    private const float Easiest = 0.15f, Hardest = 0.8f, Step = 0.04f;

    private const int FewestDifferences = 7, MaxDifferences = 12;

    // The game expects a series of levels for each point on an event's map. Here, each series has one level.
    private const string LevelSuffix = "_1";

    private readonly Lazy<EventPlan> _plan;

    /// <param name="levelsFolder">The folder of the levels. The folder "events" must be beside it.</param>
    public EventLevels(string levelsFolder) => _plan = new Lazy<EventPlan>(() => EventPlan.Read(levelsFolder));

    /// <summary>Returns the id of a level in its event. The level's address is this id followed by <see cref="LevelSuffix"/>.</summary>
    /// <param name="level">The level's index in the event, from 0.</param>
    public static string IdOf(int week, int level) => string.Create(CultureInfo.InvariantCulture, $"/{Folder}{week}-{level}");

    public static string AddressOf(int week, int level) => IdOf(week, level) + LevelSuffix;

    /// <summary>Returns a level's difficulty: 0 for large differences, 1 for small ones.</summary>
    public static float DifficultyOf(int level) => Math.Min(Easiest + Step * level, Hardest);

    /// <summary>Returns the number of differences in a level. In events, players have to find all differences that a level contains.</summary>
    public static int DifferencesOf(int level) => Math.Min(FewestDifferences + level / 3, MaxDifferences);

    /// <summary>Returns the level with a name such as "156-0_1", or null if there is none. The name may be any text from outside.</summary>
    public LevelSource? Find(string name) => Find(name, out _);

    /// <param name="number">The level's index in its event.</param>
    public LevelSource? Find(string name, out int number)
    {
        number = 0;
        if (!name.EndsWith(LevelSuffix, StringComparison.Ordinal) || name[..^LevelSuffix.Length].Split('-') is not [var weekText, var levelText]) return null;
        if (!int.TryParse(weekText, NumberStyles.None, CultureInfo.InvariantCulture, out int week)
            || !int.TryParse(levelText, NumberStyles.None, CultureInfo.InvariantCulture, out int level)) return null;
        number = level;
        return week is >= 1 and <= 9999 && AddressOf(week, level) == $"/{Folder}{name}" ? Find(week, level) : null;
    }

    /// <summary>Returns the level of a week by its index from 0; null if there is none.</summary>
    public LevelSource? Find(int week, int level)
    {
        var shown = _plan.Value.PicturesOf(week);
        if (level >= shown.Count) return null;
        var (picture, visit) = shown[level];
        // Consecutive seeds have their differences at different spots, so the two hours of a place start with different seeds.
        int hour = LevelSource.ReadScene(picture.File).FindIndex(other => other.Hour == picture.Hour);
        return new LevelSeries($"events {picture.Place}", [picture]).Level(visit + hour, DifficultyOf(level));
    }

    /// <summary>Removes the last differences from a level's archive, so that both pictures are equal there.</summary>
    /// <param name="differences">The number of differences to keep.</param>
    public static byte[] Shorten(byte[] archive, int differences)
    {
        const string Layout = "level.json";
        using var stream = new MemoryStream();
        stream.Write(archive);
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Update, leaveOpen: true))
        {
            var entry = zip.GetEntry(Layout) ?? throw new InvalidDataException("the level's archive has no layout");
            PsdLevel layout;
            using (var json = entry.Open()) layout = JsonSerializer.Deserialize<PsdLevel>(json, JsonFormat.Standard)
                ?? throw new InvalidDataException("the level's layout is empty");
            foreach (var slot in layout.skins.slots.Where(static slot => slot.layer != Layers.BG).Skip(differences).ToArray())
            {
                layout.skins.slots.Remove(slot);
                zip.GetEntry($"images/{slot.name}.png")?.Delete();
            }
            entry.Delete();
            using var written = zip.CreateEntry(Layout).Open();
            JsonSerializer.Serialize(written, layout, JsonFormat.Standard);
        }
        return stream.ToArray();
    }
}
