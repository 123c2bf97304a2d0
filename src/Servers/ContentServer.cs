using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Servers;

/// <summary>Gives out the catalogues, the levels and their previews; what is not painted yet is painted when somebody asks for it.</summary>
public sealed class ContentServer
{
    /// <summary>Below which everything lies.</summary>
    public const string ContentPath = "content";

    public ContentServer(LevelContent content, ServerHost host) =>
        host.Add(ContentPath, request => content.Read(request.Path) is { } file ? new ServerResponse(200, new MemoryStream(file)) : ServerResponse.NotFound);
}
