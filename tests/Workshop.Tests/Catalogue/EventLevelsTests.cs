/*
 * Tests the levels of the weekly events: 15 for each week, found by a name such as "12-1_1" or by
 * week and index. The constructor writes five scenes for each season and five for any season, and
 * the event test adds scenes and descriptions of two events. The last test stands apart from this
 * data and checks how a level archive is cut down to fewer differences.
 */
using System.IO.Compression;
using System.Text.Json;
using Twinsight.Framework.Core;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Events;

namespace Twinsight.Workshop.Tests.Catalogue;

public sealed class EventLevelsTests : IDisposable
{
    /// <summary>
    /// The scenes get a folder of their own below this one, so that the folder of events can lie
    /// beside them and is not taken for a scene.
    /// </summary>
    private readonly string _root = Directory.CreateTempSubdirectory("twinsight-events").FullName;
    private readonly string _folder;
    private readonly EventLevels _levels;

    public EventLevelsTests()
    {
        _folder = Directory.CreateDirectory(Path.Combine(_root, "levels")).FullName;
        // The ladder and the premium list are empty, so only the tutorial's "any2" is in use
        // elsewhere.
        File.WriteAllText(Path.Combine(_folder, LevelCatalogue.FileName), """{ "Tutorial": { "Name": "any2", "Difficulty": "Easy", "Differences": 1, "Seconds": 10, "First": "cup_1", "Zoomed": "cup_1" }, "Premium": [], "Ladder": [] }""");
        // The empty season stands for scenes that fit any time of the year; their folders are
        // named "any0" to "any4".
        foreach (string season in (string[])["winter", "spring", "summer", "autumn", ""])
        {
            for (int i = 0; i < 5; i++)
            {
                string scene = Directory.CreateDirectory(Path.Combine(_folder, $"{(season.Length > 0 ? season : "any")}{i}")).FullName;
                File.WriteAllText(Path.Combine(scene, "scene.xml"), $"""<scene hour="day" season="{season}"><hour name="night"/></scene>""");
            }
        }
        _levels = new EventLevels(_folder);
    }

    public void Dispose() => Directory.Delete(_root, true);

    [Fact]
    public void Each_week_has_its_own_levels_in_order_of_difficulty()
    {
        // A week in winter, so that summer pictures would be out of place.
        int week = EventCalendar.WeekOf(new DateTime(2026, 12, 25));
        var levels = Enumerable.Range(0, 15).Select(i => _levels.Find($"{week}-{i}_1")!).ToArray();
        var next = Enumerable.Range(0, 15).Select(i => _levels.Find($"{week + 1}-{i}_1")!).ToArray();
        Assert.Equal(15, levels.DistinctBy(static level => level.Picture).Count());
        Assert.DoesNotContain(levels, static level => level.Picture.StartsWith("summer"));
        // Pictures may return in the next week, but the names of all 30 levels must differ.
        Assert.Equal(30, levels.Concat(next).DistinctBy(static level => level.Name).Count());
        // Sorting changes nothing only if the difficulty never falls from one level to the next.
        Assert.Equal(levels.Select(static level => level.Difficulty).Order(), levels.Select(static level => level.Difficulty));
    }

    [Fact]
    public void The_pictures_of_an_event_appear_only_in_that_event()
    {
        string events = Path.Combine(_root, "events");
        // The length of the name gives each event its own number and turn: 6 for whales and 4 for
        // snow.
        foreach (string name in (string[])["whales", "snow"])
        {
            File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(events, name)).FullName, LiveEvent.FileName), $$"""
                { "Number": {{name.Length}}, "Turn": {{name.Length}}, "Title": {}, "Stages": [4, 5, 6], "Icon": "", "TopColor": "", "BottomColor": "", "Awards": [], "Pictures": ["any4", "any4-night", "summer3"] }
                """);
            // These scenes name an event instead of a season, which ties them to it.
            for (int i = 0; i < 3; i++)
                File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(_folder, name + i)).FullName, "scene.xml"),
                    $"""<scene hour="day" event="{name}"><hour name="night"/></scene>""");
        }
        var calendar = new EventCalendar(LiveEvent.All(events));
        // A new object, because the scenes of the events were written after the constructor had
        // created _levels.
        var eventLevels = new EventLevels(_folder);
        int week = EventCalendar.WeekOf(new DateTime(2026, 12, 25));
        foreach (int now in (int[])[week, week + 1, week + 2])
        {
            // Asks for one level more than a week has; index 15 must give null.
            var pictures = Enumerable.Range(0, 16).Select(level => eventLevels.Find(now, level)?.Picture).ToList();
            string name = calendar.EventOf(now).Name;
            // The expected places of the six event levels equal i * 14 / 5 rounded down for i from
            // 0 to 5. For example, i = 2 gives 28 / 5, so 5.
            Assert.Null(pictures[15]);
            // Three places at day and at night give six levels, spread from the first to the last.
            Assert.Equal([0, 2, 5, 8, 11, 14], Enumerable.Range(0, 15).Where(level => pictures[level]!.StartsWith(name)));
            Assert.DoesNotContain(pictures, picture => picture?.StartsWith(name == "snow" ? "whales" : "snow") == true);
            // The null of the sixteenth level counts as one distinct value, so it is subtracted.
            // The 15 real pictures must all differ.
            Assert.Equal(15, pictures.Distinct().Count() - 1);
            // The event lists this picture itself, so it appears although the week is in winter.
            Assert.Contains("summer3", pictures);
        }
        // Pictures of an event must also stay out of the general order of pictures.
        Assert.DoesNotContain(LevelCatalogue.PicturesInOrder(_folder), static picture => picture.Picture.StartsWith("whales"));
    }

    /// <summary>
    /// The cases are an empty name, week 0, a missing ending, an ending other than _1, a negative
    /// level, a leading zero, a level out of range and a week too large for an int. The leading
    /// zero matters because "012-1_1" would be a second name for the same level.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("0-1_1")]
    [InlineData("12-1")]
    [InlineData("12-1_2")]
    [InlineData("12--1_1")]
    [InlineData("012-1_1")]
    [InlineData("12-999_1")]
    [InlineData("99999999999-1_1")]
    public void An_invalid_name_gives_no_level(string name) => Assert.Null(_levels.Find(name));

    [Fact]
    public void A_shortened_level_keeps_its_first_differences()
    {
        var layout = new PsdLevel { scale = 1 };
        layout.skins.slots.Add(new Slot { name = "ground", layer = Layers.BG });
        // The second difference lies in the layer of the other side, so differences must be
        // counted across both layers.
        for (int i = 1; i <= 3; i++) layout.skins.slots.Add(new Slot { name = $"owl_{i}", layer = i == 2 ? Layers.BMiddle : Layers.AMiddle });
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            // The entry is closed before the images are created, since the zip allows only one
            // open entry. The images stay empty because only their names matter here.
            using (var json = zip.CreateEntry("level.json").Open()) JsonSerializer.Serialize(json, layout, JsonFormat.Standard);
            foreach (string name in (string[])["ground.jpg", "owl_1.png", "owl_2.png", "owl_3.png"]) zip.CreateEntry("images/" + name);
        }

        // The limit of 2 counts differences and not slots, so the ground stays as well. The slot
        // of owl_3 and its picture must both go, or layout and images would no longer match.
        using var shorter = new ZipArchive(new MemoryStream(EventLevels.Shorten(stream.ToArray(), 2)));
        Assert.Equal(["images/ground.jpg", "images/owl_1.png", "images/owl_2.png", "level.json"],
            shorter.Entries.Select(static entry => entry.FullName).Order());
        using var kept = shorter.GetEntry("level.json")!.Open();
        Assert.Equal(["ground", "owl_1", "owl_2"],
            JsonSerializer.Deserialize<PsdLevel>(kept, JsonFormat.Standard)!.skins.slots.Select(static slot => slot.name));
    }
}
