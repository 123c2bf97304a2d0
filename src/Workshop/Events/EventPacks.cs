/*
 * Turns a live event into the finished bytes of its packages. The look, banner and texts each
 * start as a JSON tree that goes through Pack, which also paints and adds the pictures the tree
 * names, so naming a picture in the content is enough to include it. Levels takes another route:
 * it numbers the event's levels from its stages, writes two lists about them and, where wanted,
 * adds previews. Nothing is kept between calls, and the event's own JSON is cloned before it is
 * changed.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Twinsight.Framework.Core;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Catalogue;

namespace Twinsight.Workshop.Events;

/// <summary>Creates the packages of an event for the game: its design, its banner, its texts and its levels.</summary>
public sealed class EventPacks(EventPictures pictures, EventLevels eventLevels)
{
    private const int HintsAsGift = 2;

    public byte[] CreateLookPack(LiveEvent ev)
    {
        // Awards go from lowest to highest: the first gets quality 1 here and is the bronze medal
        // on a map.
        var look = new JsonObject
        {
            ["EventIcon"] = ev.Icon, ["EventTopColor"] = ev.TopColor, ["EventBottomColor"] = ev.BottomColor,
            ["QualityAwards"] = new JsonArray([.. ev.Awards.Select(static (award, i) => new JsonObject { ["Quality"] = i + 1, ["Sprite"] = award })]),
        };
        // A JSON node can have only one parent, so adding the event's own node to this tree would
        // make a second call throw.
        if (ev.Postcards != null) look["Postcards"] = ev.Postcards.DeepClone();
        // Without a map, the pack is made at the end of the method. With one, the event needs at
        // least three awards, or the indexing below throws.
        if (ev.Map?.DeepClone() is JsonObject map)
        {
            (map["MapMedalBronze"], map["MapMedalSilver"], map["MapMedalGold"]) = (ev.Awards[0], ev.Awards[1], ev.Awards[2]);
            look["Map"] = map;
            // The event's description names the scene of each island; the game needs a list of the things on it instead.
            string[] scenes = [.. (map["Islands"]?.AsArray() ?? []).Select(static scene => (string?)scene ?? "")];
            // Islands stay in the order of their scenes, because the index pairs them. Describe
            // and Pictures must get the same name, or the list would refer to pictures that aren't
            // in the package.
            var islands = scenes.Select(scene => EventPictures.OpenIsland(ev, scene)).ToArray();
            map["Islands"] = new JsonArray([.. islands.Select((island, i) => island.Describe(scenes[i]))]);
            byte[] pack = Pack(ev, "LiveOpsBundleData", look, islands.SelectMany((island, i) => island.Pictures(scenes[i])));
            // Pictures is lazy and its paint functions use the island's painter, so the islands
            // may only be disposed once Pack has returned the finished bytes.
            foreach (var island in islands) island.Dispose();
            return pack;
        }
        return Pack(ev, "LiveOpsBundleData", look);
    }

    public byte[] Banner(LiveEvent ev) =>
        Pack(ev, "LiveOpsBannerData", new JsonObject { ["EventIcon"] = ev.Icon, ["TopColor"] = ev.TopColor, ["BottomColor"] = ev.BottomColor });

    public byte[] CreateTextsPack(LiveEvent ev) => Pack(ev, "LiveOpsLocalizationSettings", new JsonObject
    {
        ["languages"] = new JsonArray([.. ev.Title.Select(title => new JsonObject
        {
            ["LangCode"] = title.Key,
            ["Table"] = new JsonObject { ["Items"] = new JsonArray(Text("liveops_title", title.Value), Text($"game_screen_events_{ev.Name}", title.Value)) },
        })]),
    });

    /// <summary>Creates the package with the event's levels. For a map it includes previews, which the game doesn't show with postcards.</summary>
    public byte[] Levels(LiveEvent ev, int week)
    {
        // Stages holds the number of levels in each stage. For example, 2 and 3 give the stages 0,
        // 0, 1, 1, 1 for the levels 0 to 4.
        var levels = ev.Stages.SelectMany(static (count, stage) => Enumerable.Repeat(stage, count))
            .Select(static (stage, i) => (Stage: stage, Number: i)).ToList();
        var writer = new QVRPackageWriter(compress: true);
        Add("LiveOpsSequence", new
        {
            Levels = levels.Select(level => new { S = level.Stage, D = GradeOf(level.Number), Id = EventLevels.IdOf(week, level.Number) }),
            Rewards = ev.StageEnds.Select(static (end, stage) => new { type = "award", level = end, value = stage })
                .Concat(ev.Hints.Select(static after => new { type = "Hint", level = after, value = HintsAsGift })),
        });
        Add("content_main", new
        {
            levels = levels.Select(level => new { url = EventLevels.AddressOf(week, level.Number), l = 0, v = 1 }),
        });
        // A level that can't be found gets no preview, but stays in both lists above.
        foreach (var (_, number) in ev.HasPreviews ? levels : [])
            if (eventLevels.Find(week, number) is { } level)
                writer.AddResource("preview" + EventLevels.IdOf(week, number), () => EventPictures.PaintPreview(level));
        return writer.ToArray();

        void Add(string name, object content) => writer.AddResource(name, () => JsonSerializer.SerializeToUtf8Bytes(content, JsonFormat.Standard));
    }

    // The difficulty that the game shows as one to three dots.
    private static int GradeOf(int level) => EventLevels.DifficultyOf(level) switch { < 0.35f => 1, < 0.6f => 2, _ => 3 };

    /// <summary>Returns the names of all pictures in a JSON tree.</summary>
    private static IEnumerable<string> PicturesOf(JsonNode? node) => node switch
    {
        JsonObject parts => parts.SelectMany(static part => PicturesOf(part.Value)),
        JsonArray parts => parts.SelectMany(PicturesOf),
        JsonValue value when value.TryGetValue(out string? text) && EventPictures.IsPicture(text) => [text],
        _ => [],
    };

    private static JsonObject Text(string key, string value) => new() { ["Key"] = key, ["Value"] = value };

    private byte[] Pack(LiveEvent ev, string kind, JsonObject content, IEnumerable<(string Name, Func<byte[]> Paint)>? others = null)
    {
        var writer = new AssetPackageWriter().Add(kind, JsonSerializer.SerializeToUtf8Bytes(content, JsonFormat.Standard));
        // The tree may name a picture several times, but it is added once.
        foreach (string picture in PicturesOf(content).Distinct()) writer.AddFile(picture, () => pictures.PaintEncoded(ev, picture));
        foreach (var (name, paint) in others ?? []) writer.AddFile(name, paint);
        return writer.ToArray();
    }
}
