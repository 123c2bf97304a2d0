using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Servers;

/// <summary>Gives out the lists of levels, the levels and their previews; what is not painted yet is painted when somebody asks for it.</summary>
public sealed class ContentServer
{
    /// <summary>Below which everything lies.</summary>
    public const string ContentPath = "content";

    /// <param name="levelsFolder">The scenes, with the catalogue beside them.</param>
    /// <param name="stop">Ends whatever is being painted.</param>
    public ContentServer(string levelsFolder, LevelBuilder builder, ServerHost host, CancellationToken stop = default)
    {
        // The program is quicker on the screen when the catalogue is read for the first who asks.
        var content = new Lazy<LevelContent>(() => new LevelContent(levelsFolder, builder));
        host.Add(ContentPath, request =>
        {
            try
            {
                return content.Value.Read(request.Path, stop) is { } file ? new ServerResponse(200, new MemoryStream(file)) : ServerResponse.NotFound;
            }
            catch (OperationCanceledException)
            {
                return new ServerResponse(503, Stream.Null);
            }
        });
    }
}
