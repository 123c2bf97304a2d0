using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Servers;

/// <summary>
/// Gives out the lists of levels, the levels and their previews, and the pictures of the
/// picture-pieces game; what is not painted yet is painted when somebody asks for it.
/// </summary>
public sealed class ContentServer
{
    /// <summary>Below which everything lies.</summary>
    public const string ContentPath = "content";

    /// <param name="artFolder">Has the levels' scenes with their catalogue in "levels", and the scenes of the picture-pieces game in "pieces".</param>
    /// <param name="stop">Ends whatever is being painted.</param>
    public ContentServer(string artFolder, LevelBuilder builder, ServerHost host, CancellationToken stop = default)
    {
        // The program is quicker on the screen when the catalogue is read for the first who asks.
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
