using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Servers;

/// <summary>
/// Serves the level lists, the levels with their previews, and the pictures of the picture-pieces game. Missing pictures are painted when they
/// are requested.
/// </summary>
public sealed class ContentServer
{
    /// <summary>The path of everything that this server serves.</summary>
    public const string ContentPath = "content";

    /// <param name="artFolder">
    /// The folder with the levels' scenes and their catalogue in "levels", and the scenes of the picture-pieces game in "pieces".
    /// </param>
    /// <param name="stop">Cancels all painting.</param>
    public ContentServer(string artFolder, LevelBuilder builder, ServerHost host, CancellationToken stop = default)
    {
        // Read the catalogue only with the first request, so that the program starts faster.
        var levels = new Lazy<LevelContent>(() => new LevelContent(Path.Combine(artFolder, "levels"), builder));
        var pictures = new PictureContent(Path.Combine(artFolder, "pieces"), builder);
        host.Add(ContentPath, request =>
        {
            try
            {
                return (pictures.Read(request.Path, stop) ?? levels.Value.Read(request.Path, stop)) is { } file
                    ? new ServerResponse(200, new MemoryStream(file))
                    : ServerResponse.NotFound;
            }
            catch (OperationCanceledException)
            {
                return new ServerResponse(503, Stream.Null);
            }
        });
    }
}
