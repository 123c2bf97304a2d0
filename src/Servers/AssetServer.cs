namespace Twinsight.Servers;

/// <summary>Serves the asset packages of a folder: returns their addresses and versions, and sends the files.</summary>
/// <remarks>An asset's id is the path of its file in the folder. The extension ".qvr" may be left out.</remarks>
public sealed class AssetServer
{
    /// <summary>The path for questions about addresses and versions. The files themselves have another one.</summary>
    public const string ApiPath = "api/v1";

    private const string FilesPath = "assets";
    private const int LifetimeSeconds = 30 * 24 * 60 * 60;

    private readonly string _root;
    private readonly RuntimeJsonProvider _json = new();

    public AssetServer(string root, ServerHost host)
    {
        _root = root;
        host.Add(ApiPath, Answer);
        host.Add(FilesPath, request => FileOf(request.Path) is { } file ? new ServerResponse(200, File.OpenRead(file)) : ServerResponse.NotFound);
    }

    private ServerResponse Answer(ServerRequest request) => request.Path switch
    {
        "coord" => ServerResponse.Json(_json.ToJson(new CoordResponseModel
        {
            errors = [],
            success = true,
            content = new CoordContentResponseModel { cdn = [$"http://{request.Host}/{FilesPath}"] },
        })),
        "content" => Find(request.Header("x-quor-resource-id"), request.Header("If-None-Match")),
        _ => ServerResponse.NotFound,
    };

    private ServerResponse Find(string id, string knownTag)
    {
        if ((FileOf(id) ?? FileOf(id + ".qvr")) is not { } file) return ServerResponse.NotFound;
        var info = new FileInfo(file);
        string tag = $"{info.Length:x}-{info.LastWriteTimeUtc.Ticks:x}";
        string path = string.Join('/', Path.GetRelativePath(_root, file).Split(Path.DirectorySeparatorChar).Select(Uri.EscapeDataString));
        var response = tag == knownTag
            ? new ServerResponse(304, Stream.Null)
            : ServerResponse.Json(_json.ToJson(new ResourceResponseModel { url = path }));
        response.Headers["X-Quor-Etag"] = tag;
        response.Headers["x-quor-expiration-time"] = LifetimeSeconds.ToString();
        return response;
    }

    private string? FileOf(string path) => Files.Resolve(_root, path) is { } file && File.Exists(file) ? file : null;
}
