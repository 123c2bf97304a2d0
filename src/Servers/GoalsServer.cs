/*
 * Answers questions about the daily goals below one path, and sends the packages that those
 * answers point to. Answer chooses by path: the address of the files, the version of the balance
 * and the list of packs go through Tagged, while the files go through Package. The balance is
 * fixed when the server is created; the content of a pack is worked out anew for each request.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Twinsight.Workshop.Catalogue;

namespace Twinsight.Servers;

/// <summary>Serves the requirements of the daily goals and the secret levels.</summary>
public sealed class GoalsServer
{
    /// <summary>The path of everything that this server serves.</summary>
    public const string ServerPath = "goals";

    /// <summary>
    /// The leading slashes matter: clients append these paths to the address ending in "goals/cdn",
    /// and Answer compares them with "cdn" in front.
    /// </summary>
    private const string FilesPath = "cdn", BalancePath = "/balance/1.qvr", PacksFolder = "/packs/", PackageEnding = ".qvr";

    private static readonly RuntimeJsonProvider Json = new();

    private readonly (string Name, string Text)[] _balance = GoalsBalance.JsonDocuments;
    private readonly string _balanceVersion;
    /// <summary>
    /// Called for each list request, so the number of packs may grow while the server runs.
    /// </summary>
    private readonly Func<int> _packs;
    private readonly int _levels;

    /// <param name="packs">Returns the number of available level packs; null for all.</param>
    /// <param name="levels">The maximum number of levels in a pack.</param>
    public GoalsServer(ServerHost host, Func<int>? packs = null, int levels = int.MaxValue)
    {
        (_packs, _levels) = (packs ?? (static () => GoalLevels.Packs), levels);
        // Covers the texts of all documents, so that a change to one of them gives the balance a
        // new version.
        _balanceVersion = TagOf(string.Concat(_balance.Select(static document => document.Text)));
        host.Add(ServerPath, Answer);
    }

    private ServerResponse Answer(ServerRequest request) => request.Path switch
    {
        "api/v1/coord" => Tagged(request,
            new { success = true, content = new { cdn = new[] { $"http://{request.Host}/{ServerPath}/{FilesPath}" } }, errors = Array.Empty<string>() }),
        "api/v1/tdg-balance" => Tagged(request, new { url = BalancePath, updated_at = _balanceVersion }),
        "api/v1/tdg-content" => ListPacks(request),
        FilesPath + BalancePath => Package(_balance),
        var path when path.StartsWith(FilesPath + PacksFolder, StringComparison.Ordinal) && path.EndsWith(PackageEnding, StringComparison.Ordinal)
            && TryReadPack(path[(FilesPath + PacksFolder).Length..^PackageEnding.Length], out int pack) => Package([("Content", ContentOf(pack))]),
        _ => ServerResponse.NotFound,
    };

    /// <summary>Returns a page of the pack list, starting with the requested pack.</summary>
    private ServerResponse ListPacks(ServerRequest request)
    {
        // Only digits are accepted, so the limit can't be negative, which would make Math.Clamp
        // below throw.
        if (!TryReadPack(request.Header("x-quor-offset"), out int first)
            || !int.TryParse(request.Header("x-quor-limit"), NumberStyles.None, CultureInfo.InvariantCulture, out int count))
            return new ServerResponse(400, Stream.Null);
        int last = _packs();
        // With 7 packs, offset 5 and limit 10 give packs 5, 6 and 7; offset 9 gives -1, raised to
        // 0, and so an empty page.
        var packs = Enumerable.Range(first, Math.Clamp(last - first + 1, 0, count))
            .Select(pack => new { sequence = pack, url = $"{PacksFolder}{pack}{PackageEnding}", updated_at = TagOf(ContentOf(pack)) });
        return Tagged(request, new { content = packs, max_sequence = last });
    }

    /// <summary>
    /// Both the list's version and the package use this text, so they change together.
    /// </summary>
    private string ContentOf(int pack) => Json.ToJson(new { Content = GoalLevels.AddressesOf(pack).Take(_levels) });

    private static bool TryReadPack(string text, out int pack) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out pack) && pack is >= 1 and <= GoalLevels.Packs;

    /// <summary>Returns 304 (not modified) when the client already has the same content.</summary>
    private static ServerResponse Tagged(ServerRequest request, object content)
    {
        // The tag is made from the finished JSON, so it needs no separate version. It is sent with
        // a 304 too.
        string text = Json.ToJson(content), tag = TagOf(text);
        var response = request.Header("If-None-Match") == tag ? new ServerResponse(304, Stream.Null) : ServerResponse.Json(text);
        response.Headers["x-quor-etag"] = tag;
        return response;
    }

    /// <summary>
    /// Keeps 16 hexadecimal digits, the first 8 of the hash's 32 bytes.
    /// </summary>
    private static string TagOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..16];

    private static ServerResponse Package(IEnumerable<(string Name, string Text)> documents)
    {
        var package = new QVRPackageWriter(compress: true);
        foreach (var (name, text) in documents) package.AddResource(name, () => Encoding.UTF8.GetBytes(text));
        return new ServerResponse(200, new MemoryStream(package.ToArray()));
    }
}
