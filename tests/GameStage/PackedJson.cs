using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Tests;

/// <summary>Changes the JSON documents in a server's answer or a saved file, also inside a package.</summary>
public static class PackedJson
{
    // A package stores only hashes of the names of its entries, so all names must be known here.
    private static readonly string[] Documents = ["levels_main", "levels_prem", "levels_art", "preview_packs", "Balance", "Sequence", "Settings", "Content",
        "LiveOpsSequence", "content_main", "assets", "LiveOpsBundleData.json", "LiveOpsLocalizationSettings.json", "LiveOpsBannerData.json"];

    /// <summary>Returns the content with each JSON document changed and all pictures kept; null when it contains no JSON.</summary>
    public static byte[]? Change(byte[] content, Func<JsonNode?, JsonNode?> change)
    {
        if (TryRead(content, out var single)) return Write(change(single));
        using var old = new QVRPackageParser();
        if (!old.Initialize(content)) return null;
        var package = new QVRPackageWriter(compress: true);
        var names = new HashSet<string>();
        foreach (string name in Documents)
        {
            if (old.ResourceBytes(name) is not { } document || !TryRead(document, out var json)) continue;
            names.UnionWith([name, .. TextsOf(json).SelectMany(static text => (string[])[text, "preview" + text])]);
            package.AddResource(name, () => Write(change(json)));
        }
        if (names.Count == 0) return null;
        foreach (string name in names.Except(Documents))
            if (old.ResourceBytes(name) is { } picture) package.AddResource(name, () => picture);
        return package.ToArray();
    }

    private static byte[] Write(JsonNode? json) => JsonSerializer.SerializeToUtf8Bytes(json);

    private static bool TryRead(byte[] content, out JsonNode? json)
    {
        json = null;
        try
        {
            json = JsonNode.Parse(content);
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private static IEnumerable<string> TextsOf(JsonNode? json) => json switch
    {
        JsonObject record => record.SelectMany(static member => TextsOf(member.Value)),
        JsonArray list => list.SelectMany(TextsOf),
        JsonValue value when value.TryGetValue(out string? text) => [text],
        _ => [],
    };
}
