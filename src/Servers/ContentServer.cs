namespace Twinsight.Servers;

/// <summary>Gives out the catalogues, the levels and their previews; what is not painted yet is painted when somebody asks for it.</summary>
public sealed class ContentServer
{
    /// <summary>Below which everything lies.</summary>
    public const string ContentPath = "content";

    /// <param name="levelsFolder">The scenes and the catalogue beside them.</param>
    /// <param name="cacheFolder">Keeps what was painted; anything in it may be deleted at any time.</param>
    public ContentServer(string levelsFolder, string cacheFolder, ServerHost host) => throw new NotImplementedException();
}
