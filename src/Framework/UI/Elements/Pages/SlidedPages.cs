namespace Twinsight.Framework.UI.Elements;

/// <summary>The pages of a popup that is read page by page.</summary>
public sealed class SlidedPages
{
    public List<TutorialPage> Pages { get; init; } = [];

    /// <param name="Id">The page's key.</param>
    /// <param name="Page">Builds the page.</param>
    public sealed record TutorialPage(int Id, Template Page);
}
