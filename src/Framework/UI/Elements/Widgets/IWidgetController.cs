namespace Twinsight.Framework.UI.Elements;

/// <summary>Something small that a menu or a result screen hosts, such as today's goals. The host knows only this of it.</summary>
public interface IWidgetController
{
    /// <summary>Raised when the widget has become visible.</summary>
    event Action? OnShow;

    /// <summary>Raised when the widget has hidden itself.</summary>
    event Action? OnHide;

    /// <summary>The host fades it, and says whether it can be used.</summary>
    Group Group { get; }

    Node ContentParent { get; }

    /// <summary>Once, before the widget is first shown.</summary>
    void Init();

    void Subscribe();

    void Unsubscribe();

    /// <summary>The widget may stay hidden; the events tell.</summary>
    void Show();

    void Hide();
}
