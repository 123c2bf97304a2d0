using Twinsight.Workshop;

namespace Twinsight.Servers;

/// <summary>Serves the pictures of the awards for live events. Packages are created when they are requested.</summary>
public sealed class AwardsServer
{
    private const string Path = "awards";

    private const int PictureSize = 384;

    private readonly Func<int, AwardPicture?> _find;
    private readonly RuntimeJsonProvider _json = new();

    /// <param name="find">Returns the picture of an award by its number, or null.</param>
    public AwardsServer(Func<int, AwardPicture?> find, ServerHost host)
    {
        _find = find;
        host.Add(Path, Answer);
    }

    private ServerResponse Answer(ServerRequest request) => request.Path switch
    {
        "api/coord" => Json(new { api = new[] { $"http://{request.Host}/{Path}" } }),
        "api/v1/awards" => Json(
            request.Parameter("id").Split(',').Select(id => (Id: id, Picture: Find(id))).Where(static award => award.Picture != null).Select(static award => new
        {
            id = int.Parse(award.Id),
            updated_at = award.Picture?.Changed.ToString("yyyy-MM-dd"),
            url = $"packs/{award.Id}.qvr",
            in_pack_type = 0,
            awards = new[] { new { id = award.Id, name = NameOf(award.Id) } },
        })),
        _ when request.Path.StartsWith("packs/", StringComparison.Ordinal) => Pack(System.IO.Path.GetFileNameWithoutExtension(request.Path)),
        _ => ServerResponse.NotFound,
    };

    private ServerResponse Json(object content) => ServerResponse.Json(_json.ToJson(new { success = true, content, errors = Array.Empty<string>() }));

    private ServerResponse Pack(string id)
    {
        if (Find(id) is not { } picture) return ServerResponse.NotFound;
        using var pixels = picture.Paint(PictureSize);
        return new ServerResponse(200, new MemoryStream(PicturePackage.Create(NameOf(id), pixels)));
    }

    private static string NameOf(string id) => $"award_{id}";

    /// <summary>Returns the picture for an id; null for an invalid or unknown one.</summary>
    private AwardPicture? Find(string id) => int.TryParse(id, out int number) && number.ToString() == id ? _find(number) : null;
}

/// <summary>The picture of an award.</summary>
/// <param name="Changed">The time of the last change to the picture.</param>
/// <param name="Paint">Paints the picture with the given number of pixels on its longer side, a multiple of 4.</param>
public sealed record AwardPicture(DateTime Changed, Func<int, SKBitmap> Paint);
