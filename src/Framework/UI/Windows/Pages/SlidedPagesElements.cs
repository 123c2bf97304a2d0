namespace Twinsight.Framework.UI.Elements;

/// <summary>What a paged popup is opened with.</summary>
public record PagesSettings(SlidedPages Pages);

/// <summary>The pages of a popup that is read page by page.</summary>
public sealed class SlidedPages
{
    public List<TutorialPage> Pages { get; init; } = [];

    /// <param name="Id">The page's key.</param>
    /// <param name="Page">Builds the page.</param>
    public sealed record TutorialPage(int Id, Template Page);
}

/// <summary>Tells when a drag on its node begins and ends.</summary>
public sealed class DragListener : Component, IDragListener
{
    public event Action? DragStarted;
    public event Action? DragEnded;

    public void OnDragBegin(Pointer pointer) => DragStarted?.Invoke();

    public void OnDrag(Pointer pointer) { }

    public void OnDragEnd(Pointer pointer) => DragEnded?.Invoke();
}
