namespace Twinsight.Desktop.Gallery;

/// <summary>One page of the gallery: shows an element or a screen by itself, with made-up data.</summary>
/// <param name="Name">Lower case with dashes, as it is typed after <c>--shot</c>.</param>
/// <param name="Build">Fills a node that is as large as the canvas.</param>
public sealed record GalleryPage(string Name, Action<Node> Build)
{
    /// <summary>Whether the whole page is turned around for Arabic.</summary>
    public bool IsMirrored { get; init; } = true;
}
