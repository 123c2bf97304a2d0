using Twinsight.Workshop;

namespace Twinsight.Servers;

/// <summary>Gives out the pictures of live events' awards. It has a drawing for each, named by the award's number, and packs it when somebody asks.</summary>
public sealed class AwardsServer
{
    private const string Path = "awards";

    private readonly string _drawings;
    private readonly RuntimeJsonProvider _json = new();

    public AwardsServer(string drawings, ServerHost host)
    {
        _drawings = drawings;
        host.Add(Path, Answer);
    }

    private ServerResponse Answer(ServerRequest request) => request.Path switch
    {
        "api/coord" => Json(new { api = new[] { $"http://{request.Host}/{Path}" } }),
        "api/v1/awards" => Json(request.Parameter("id").Split(',').Where(id => DrawingOf(id) != null).Select(id => new
        {
            id = int.Parse(id),
            updated_at = File.GetLastWriteTimeUtc(DrawingOf(id)!).ToString("yyyy-MM-dd"),
            url = $"packs/{id}.qvr",
            in_pack_type = 0,
            awards = new[] { new { id, name = NameOf(id) } },
        })),
        _ when request.Path.StartsWith("packs/", StringComparison.Ordinal) => Pack(System.IO.Path.GetFileNameWithoutExtension(request.Path)),
        _ => ServerResponse.NotFound,
    };

    private ServerResponse Json(object content) => ServerResponse.Json(_json.ToJson(new { success = true, content, errors = Array.Empty<string>() }));

    private ServerResponse Pack(string id) =>
        DrawingOf(id) is { } drawing ? new ServerResponse(200, new MemoryStream(PicturePackage.Make([(NameOf(id), drawing)]))) : ServerResponse.NotFound;

    private static string NameOf(string id) => $"award_{id}";

    /// <summary>Null for what is no award's number, and for awards that nobody has drawn.</summary>
    private string? DrawingOf(string id) =>
        int.TryParse(id, out int number) && number.ToString() == id && System.IO.Path.Combine(_drawings, id + ".svg") is var file && File.Exists(file) ? file : null;
}
