using System.Net;
using System.Text;
using System.Text.Json.Nodes;

namespace Twinsight.Tests;

/// <summary>A fake event server with one event that can be played. It records its requests, and tests can change its answers.</summary>
public sealed class EventServer
{
    /// <summary>The default event in the server's JSON format.</summary>
    public JsonObject Event { get; } = JsonNode.Parse("""
        {"id":7,"updated_at":"2025-01-10T09:00:00Z","local_prefix":"spring","analytics_id":"spring_map",
        "start_event":false,"duration":604800,"duration_min":0,"is_preview":true,"is_universal":false,
        "conditions":{},"seasonal_type":0,
        "custom_awards":{"id":71,"updated_at":"2025-01-10T09:00:00Z","url":"71.qvr","size":900,"in_pack_type":0,
         "awards":[{"level_condition":2,"id":701,"name":"bronze"},{"level_condition":4,"id":702,"name":"silver"},{"level_condition":6,"id":703,"name":"gold"}]},
        "level_pack":{"id":72,"updated_at":"2025-01-10T09:00:00Z","url":"packs/72.qvr","size":123456},
        "resource_pack":{"id":73,"updated_at":"2025-01-10T09:00:00Z","url":"packs/73","size":200000},
        "localization":{"id":74,"updated_at":"2025-01-10T09:00:00Z","url":"packs/74","size":9000},
        "banner_pack":{"id":75,"updated_at":"2025-01-10T09:00:00Z","url":"packs/75","size":30000}}
        """)!.AsObject(); // the literal is an object, so the result is not null

    /// <summary>The events that the server offers; null for <see cref="Event"/> alone.</summary>
    public JsonArray? Events { get; set; }

    /// <summary>The requests so far, such as "/api/coord new", where "new" means that the client had no cached answer.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>The headers of the last request.</summary>
    public Dictionary<string, string> Headers { get; private set; } = [];

    /// <summary>The addresses of the servers for packs, in the order in which a client tries them.</summary>
    public List<string> Cdn { get; } = ["http://one.example/cdn"];

    /// <summary>Requests whose address contains this text fail with status 500.</summary>
    public string FailingAddress { get; set; } = "-";

    /// <summary>Whether clients with a cached answer are told that nothing has changed (status 304).</summary>
    public bool IsNotModified { get; set; }

    public Dictionary<string, byte[]> Packs { get; } = new()
    {
        ["packs/72.qvr"] = LevelsPack(10),
        ["packs/73"] = LookPack(),
        ["packs/74"] = Package("LiveOpsLocalizationSettings", """
            {"languages":[{"LangCode":"en","Table":{"Items":[{"Key":"liveops_title","Value":"Lantern Island"},
                             {"Key":"game_screen_events_spring","Value":"Lantern Island"}]}},
                          {"LangCode":"de_at, de","Table":{"Items":[{"Key":"liveops_title","Value":"Laterneninsel"},
                             {"Key":"game_screen_events_spring","Value":"Laterneninsel"}]}}]}
            """),
        ["packs/75"] = Package("LiveOpsBannerData", """{"EventIcon":"icon.png","TopColor":"#8F72EE","BottomColor":"#6A48D0"}"""),
    };

    public StandInNetwork Network => new((message, _) => Task.FromResult(Answer(message) ?? new HttpResponseMessage(HttpStatusCode.NotFound)));

    /// <summary>Returns a pack of levels in stages of five, with medals for some levels and three hints for level 3.</summary>
    /// <param name="runLength">The number of game levels behind each level of the event.</param>
    /// <param name="medals">The levels that give a medal; by default 2, 4 and 6.</param>
    public static byte[] LevelsPack(int count, int runLength = 2, int[]? medals = null)
    {
        medals ??= [2, 4, 6];
        var numbers = Enumerable.Range(0, count).ToList();
        string levels = string.Join(',', numbers.Select(i => $$"""{"S":{{i / 5}},"D":1,"Id":"/ev7/l{{i}}"}"""));
        string game = string.Join(
            ',', numbers.SelectMany(i => Enumerable.Range(1, runLength).Select(part => $$"""{"url":"/ev7/l{{i}}_{{part}}","l":0,"v":1}""")));
        return Write(new Dictionary<string, string>
        {
            ["LiveOpsSequence"] = $$"""
                {"Levels":[{{levels}}],"Rewards":[{{string.Concat(medals.Select((level, value) => $$"""{"type":"award","level":{{level}},"value":{{value}}},"""))}}
                 {"type":"Hint","level":3,"value":3}]}
                """,
            ["content_main"] = $$"""{"levels":[{{game}}]}""",
        });
    }

    /// <param name="hasWalker">Whether the map has a figure that hops from level to level.</param>
    public static byte[] LookPack(bool hasWalker = false) => Package("LiveOpsBundleData", $$$"""
        {"EventIcon":"icon.png","EventTopColor":"#6852C8","EventBottomColor":"#EFA5C4",
         "QualityAwards":[{"Quality":1,"Sprite":"icon.png"},{"Quality":2,"Sprite":"icon.png"},{"Quality":3,"Sprite":"icon.png"}],
         "Map":{"PathColor":"#FFF0D8","MapMedalBronze":"icon.png"{{{(hasWalker ? ",\"Walker\":\"icon.png\"" : "")}}}}}
        """);

    public static byte[] Write(Dictionary<string, string> entries)
    {
        var writer = new QVRPackageWriter(compress: true);
        foreach (var (name, text) in entries) writer.AddResource(name, () => Encoding.UTF8.GetBytes(text));
        for (int i = 0; i < 10; i++) writer.AddResource($"preview/ev7/l{i}", Icon);
        return writer.ToArray();
    }

    /// <summary>Gives the event and one of its packs a later date.</summary>
    public void MarkAsChanged(string pack, int day = 10)
    {
        Event["updated_at"] = $"2025-02-{day}T09:00:00Z";
        if (Event[pack] is { } renewed) renewed["updated_at"] = $"2025-02-{day}T09:00:00Z";
    }

    /// <summary>Returns the response to a request; null for requests to other servers.</summary>
    public HttpResponseMessage? Answer(HttpRequestMessage message)
    {
        var address = message.RequestUri!; // HttpRequest always sets an address
        bool isPack = Cdn.Exists(server => address.AbsoluteUri.StartsWith(server, StringComparison.Ordinal));
        if (!isPack && !address.AbsolutePath.StartsWith("/liveops/", StringComparison.Ordinal)) return null;
        Headers = message.Headers.NonValidated.ToDictionary(header => header.Key.ToLowerInvariant(), header => header.Value.ToString());
        bool isNew = Headers.GetValueOrDefault("etag") == "new";
        Requests.Add((isPack ? address.AbsoluteUri : address.PathAndQuery["/liveops".Length..]) + (isNew ? " new" : ""));
        if (address.AbsoluteUri.Contains(FailingAddress)) return new HttpResponseMessage(HttpStatusCode.InternalServerError);
        if (isPack)
        {
            string server = Cdn.Find(server => address.AbsoluteUri.StartsWith(server, StringComparison.Ordinal)) ?? "";
            return Packs.TryGetValue(address.AbsoluteUri[(server.Length + 1)..], out var pack) ? CreateAnswer(new ByteArrayContent(pack)) : null;
        }
        if (IsNotModified && !isNew) return new HttpResponseMessage(HttpStatusCode.NotModified);
        return address.AbsolutePath.EndsWith("/event", StringComparison.Ordinal)
            ? CreateAnswer(new StringContent(new JsonObject { ["content"] = FindOffers(address.Query) }.ToJsonString()))
            : CreateAnswer(new StringContent($$"""{"success":true,"content":{"api":["{{string.Join("\",\"", Cdn)}}"]},"errors":[]}"""));
    }

    /// <summary>Returns the offered events. Like the game's own server, it keeps offering an event that the client has cached.</summary>
    private JsonArray FindOffers(string question)
    {
        var offered = (Events ?? new JsonArray(Event.DeepClone())).DeepClone().AsArray();
        if (question.Contains($"cached={Event["id"]}&") && !offered.Any(ev => (int?)ev?["id"] == (int?)Event["id"])) offered.Insert(0, Event.DeepClone());
        return offered;
    }

    private static HttpResponseMessage CreateAnswer(HttpContent content)
    {
        var response = new HttpResponseMessage(HttpStatusCode.OK) { Content = content };
        response.Headers.TryAddWithoutValidation("etag", "some-hash");
        return response;
    }

    private static byte[] Package(string kind, string json)
    {
        return new AssetPackageWriter().Add(kind, Encoding.UTF8.GetBytes(json)).AddFile("icon.png", Icon).ToArray();
    }

    private static byte[] Icon()
    {
        using var picture = new SKBitmap(8, 8);
        picture.Erase(SKColors.Coral);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
