using System.Globalization;
using System.IO.Compression;
using System.Text.Json;
using Twinsight.Framework.Core;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>The levels of live events: each week has its own, which begin easily and get harder.</summary>
/// <remarks>
/// Which pictures a week shows, <see cref="EventPlan"/> tells. Whenever one of them comes again, its differences are others.
/// </remarks>
public sealed class EventLevels
{
    /// <summary>Where they lie on the content server, such as "events/156-0_1".</summary>
    public const string Folder = "events/";

    private const float Easiest = 0.15f, Hardest = 0.8f, Step = 0.04f;

    private const int FewestDifferences = 7, MostDifferences = 12;

    // The game takes several levels behind one place on a map as a row; here each row is one level long.
    private const string Part = "_1";

    private readonly Lazy<EventPlan> _plan;

    /// <param name="levelsFolder">Beside it lies that of the events.</param>
    public EventLevels(string levelsFolder) => _plan = new Lazy<EventPlan>(() => EventPlan.Read(levelsFolder));

    /// <summary>By which an event knows a level. The game's own address has <see cref="Part"/> behind it.</summary>
    /// <param name="level">From 0 on.</param>
    public static string IdOf(int week, int level) => string.Create(CultureInfo.InvariantCulture, $"/{Folder}{week}-{level}");

    public static string AddressOf(int week, int level) => IdOf(week, level) + Part;

    /// <summary>0 for large differences, 1 for small ones.</summary>
    public static float DifficultyOf(int level) => Math.Min(Easiest + Step * level, Hardest);

    /// <summary>How many differences a level has; events ask for all that there are.</summary>
    public static int DifferencesOf(int level) => Math.Min(FewestDifferences + level / 3, MostDifferences);

    /// <summary>The level with a name such as "156-0_1", or null when there is none. The name may come from outside.</summary>
    public LevelSource? Find(string name) => Find(name, out _);

    /// <param name="number">The level's place in its event.</param>
    public LevelSource? Find(string name, out int number)
    {
        number = 0;
        if (!name.EndsWith(Part, StringComparison.Ordinal) || name[..^Part.Length].Split('-') is not [var weekText, var levelText]) return null;
        if (!int.TryParse(weekText, NumberStyles.None, CultureInfo.InvariantCulture, out int week)
            || !int.TryParse(levelText, NumberStyles.None, CultureInfo.InvariantCulture, out int level)) return null;
        number = level;
        return week is >= 1 and <= 9999 && AddressOf(week, level) == $"/{Folder}{name}" ? Find(week, level) : null;
    }

    /// <summary>The same by its week and its place there, from 0 on.</summary>
    public LevelSource? Find(int week, int level)
    {
        var shown = _plan.Value.PicturesOf(week);
        if (level >= shown.Count) return null;
        var (picture, visit) = shown[level];
        // Seeds in a row have their differences at other spots, so the two hours of a place begin at different ones.
        int hour = LevelSource.OfScene(picture.File).FindIndex(other => other.Hour == picture.Hour);
        return new LevelRow($"events {picture.Place}", [picture]).Level(visit + hour, DifficultyOf(level));
    }

    /// <summary>A level's archive without its last differences: there, both pictures are the same.</summary>
    public static byte[] Shorten(byte[] archive, int differences)
    {
        const string Layout = "level.json";
        using var stream = new MemoryStream();
        stream.Write(archive);
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Update, leaveOpen: true))
        {
            var entry = zip.GetEntry(Layout) ?? throw new InvalidDataException("the level has no layout");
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
