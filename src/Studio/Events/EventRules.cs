/*
 * Checks the descriptions of live events and prints what is wrong with them. CheckAll loads the
 * events, languages, texts and level pictures once, then reports problems of the year as a whole,
 * from CheckYear and EventRepetitions, before it goes through the events one by one. For an event
 * it joins the complaints of Check and CheckPictures with its own about titles and the trophy
 * name. Complaints are plain texts, and an empty list means that the event has passed.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Twinsight.Workshop.Events;

namespace Twinsight.Studio;

/// <summary>The rules for the descriptions of live events.</summary>
internal static class EventRules
{
    private const int Medals = 3, OwnPlaces = 3;

    /// <summary>
    /// The spelling must match the seasons in levels and events exactly, because the comparisons
    /// are ordinal. CheckYear compares the others with the first one.
    /// </summary>
    private static readonly string[] Seasons = ["spring", "summer", "autumn", "winter"];

    /// <summary>Prints every broken rule, and returns the number of faulty events.</summary>
    /// <param name="artFolder">The folder that contains "events", "levels" and "texts".</param>
    public static int CheckAll(string artFolder)
    {
        var events = LiveEvent.All(Path.Combine(artFolder, "events"));
        // Without a "FilesList" this is empty, and then no titles are checked.
        var languages = JsonNode.Parse(File.ReadAllText(Path.Combine(artFolder, "texts", "languages.json")))?["FilesList"]?.AsArray()
            .Select(static language => (string?)language?["LanguageCodeFull"] ?? "").ToArray() ?? [];
        string texts = File.ReadAllText(Path.Combine(artFolder, "texts", "en.json"));
        // A week's levels show pictures of its season or of no season, and no picture twice.
        int pictures = Seasons.Min(season => LevelCatalogue.PicturesInOrder(Path.Combine(artFolder, "levels"))
            .Count(level => level.Seasons.Length == 0 || level.Seasons.Contains(season, StringComparison.Ordinal)));
        var all = LevelSource.All(Path.Combine(artFolder, "levels"));
        var painter = new EventPictures(artFolder);
        // Problems of the year add one to the result, however many there are.
        int faulty = ProblemReport.Print("events", [.. CheckYear(events), .. EventRepetitions.Check(Path.Combine(artFolder, "levels"))]) ? 0 : 1;
        foreach (var ev in events)
        {
            var complaints = Check(ev, pictures, painter);
            complaints.AddRange(CheckPictures(ev, all));
            complaints.AddRange(
                languages.Where(language => !ev.Title.ContainsKey(language)).Select(static language => $"the title is missing in '{language}'"));
            // The text file is searched as plain text. The quotes around the key keep a name such
            // as "egg" from being found in the key of "eggs".
            if (!texts.Contains($"\"liveops_awards_events_{ev.Name}\"", StringComparison.Ordinal))
                complaints.Add($"its name in the trophy cabinet is missing: add the text 'liveops_awards_events_{ev.Name}'");
            if (!ProblemReport.Print($"events/{ev.Name}", complaints)) faulty++;
        }
        return faulty;
    }

    /// <summary>Returns all problems of an event that can be found without the other events.</summary>
    /// <param name="pictures">The number of pictures that a week's levels can use.</param>
    internal static List<string> Check(LiveEvent ev, int pictures, EventPictures painter)
    {
        var complaints = new List<string>();
        int levels = ev.Stages.Sum();
        // Both sides are equal when the event has neither or both, so exactly one of them must be
        // set.
        if ((ev.Map == null) == (ev.Postcards == null)) complaints.Add("it needs either 'Map' or 'Postcards'");
        if (ev.Stages.Length == 0 || ev.Stages.Any(static count => count < 1)) complaints.Add("each stage needs at least one level");
        if (levels > pictures) complaints.Add($"it has {levels} levels, but there are pictures for only {pictures}");
        if (ev.Awards.Length != ev.Stages.Length) complaints.Add($"it has {ev.Stages.Length} stages and {ev.Awards.Length} awards; each stage needs one award");
        if (ev.Map != null && ev.Awards.Length != Medals) complaints.Add($"a map needs {Medals} medals");
        // A postcard's levels must form a square: 4 has the root 2 and passes, 6 has about 2.45
        // and is reported.
        if (ev.Postcards != null) complaints.AddRange(
            ev.Stages.Where(static count => Math.Sqrt(count) % 1 != 0).Select(static count => $"a postcard can't have {count} levels; use 4 or 9"));
        // With stages of 4, 4 and 4 levels, hints may come after 1 to 12 levels; 0 and 13 are
        // reported.
        complaints.AddRange(ev.Hints.Where(after => after < 1 || after > levels).Select(static after => $"the hints after {after} levels can't be reached"));
        // One array lets TextsBelow walk through everything that may name a colour or picture. Map
        // and Postcards are cloned because a JSON node can have only one parent, and adding them
        // directly would throw.
        foreach (string text in new JsonArray(ev.Icon, ev.TopColor, ev.BottomColor, new JsonArray([.. ev.Awards]), ev.Map?.DeepClone(),
            ev.Postcards?.DeepClone()).TextsBelow().Distinct())
        {
            if (text.StartsWith('#') && !SKColor.TryParse(text, out _)) complaints.Add($"'{text}' isn't a colour");
            if (EventPictures.IsPicture(text) && painter.FindFault(ev, text) is { } fault) complaints.Add(fault);
        }
        return complaints;
    }

    /// <summary>Returns the problems with the pictures of an event's levels.</summary>
    /// <param name="all">All drawn pictures.</param>
    internal static IEnumerable<string> CheckPictures(LiveEvent ev, IReadOnlyCollection<LevelSource> all)
    {
        // Several pictures of the same place count once.
        int places = all.Where(picture => picture.Event == ev.Name).DistinctBy(static picture => picture.Place).Count();
        if (places < OwnPlaces) yield return $"it has {places} places of its own; it needs at least {OwnPlaces}";
        foreach (string name in ev.Pictures)
        {
            var picture = all.FirstOrDefault(picture => picture.Picture == name);
            if (picture is null) yield return $"there is no picture '{name}'";
            else if (picture.Event.Length > 0) yield return $"remove '{name}' from the list: the picture is reserved for the event '{picture.Event}'";
        }
    }

    private static List<string> CheckYear(List<LiveEvent> events)
    {
        // A group is reported if events share its number, or if the number is out of range even
        // for a single event.
        var complaints = events.GroupBy(static ev => ev.Number).Where(static same => same.Count() > 1 || same.Key is < 1 or > 99)
            .Select(static same => $"{string.Join(" and ", same.Select(static ev => ev.Name))}: the number {same.Key} must be unique, and from 1 to 99").ToList();
        // Events without seasons count for all four. The turns are joined in the order of the
        // events, for example "1 2 3", so the order matters in the comparison too.
        var turns = Seasons.Select(season => string.Join(' ',
            events.Where(ev => ev.Seasons.Length == 0 || ev.Seasons.Contains(season, StringComparison.Ordinal)).Select(static ev => ev.Turn))).ToArray();
        for (int i = 1; i < Seasons.Length; i++)
            if (turns[i] != turns[0])
                complaints.Add($"{Seasons[0]} has the turns {turns[0]}, but {Seasons[i]} has {turns[i]}: use the same ones, or an event may return in the next week");
        return complaints;
    }

    /// <summary>
    /// Collects texts at any depth. Property names, numbers and null nodes yield nothing, so
    /// optional parts need no check by the caller.
    /// </summary>
    private static IEnumerable<string> TextsBelow(this JsonNode? node) => node switch
    {
        JsonObject parts => parts.SelectMany(static part => part.Value.TextsBelow()),
        JsonArray parts => parts.SelectMany(TextsBelow),
        JsonValue value when value.GetValueKind() == JsonValueKind.String => [value.GetValue<string>()],
        _ => [],
    };
}
