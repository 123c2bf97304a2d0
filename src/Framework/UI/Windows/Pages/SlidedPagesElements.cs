namespace Twinsight.Framework.UI.Elements;

/// <summary>The value for opening a popup with several pages.</summary>
public record PagesSettings(SlidedPages Pages);

/// <summary>The pages of a popup.</summary>
public sealed class SlidedPages
{
    public List<TutorialPage> Pages { get; init; } = [];

    /// <param name="Id">The unique id of the page.</param>
    /// <param name="Page">Creates the content of the page.</param>
    public sealed record TutorialPage(int Id, Template Page);
}

/// <summary>Reports when a drag on its node starts and ends.</summary>
public sealed class DragListener : Component, IDragListener
{
    public event Action? DragStarted;
    public event Action? DragEnded;

    public void OnDragBegin(Pointer pointer) => DragStarted?.Invoke();

    public void OnDrag(Pointer pointer) { }

    public void OnDragEnd(Pointer pointer) => DragEnded?.Invoke();
}
