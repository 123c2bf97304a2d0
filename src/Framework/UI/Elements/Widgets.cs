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

/// <summary>The base of every widget.</summary>
public abstract class AbstractWidgetController : Component, IWidgetController
{
    public abstract event Action? OnShow;
    public abstract event Action? OnHide;

    public abstract Group Group { get; }
    public abstract Node ContentParent { get; }

    public abstract void Init();
    public abstract void Subscribe();
    public abstract void Unsubscribe();
    public abstract void Show();
    public abstract void Hide();

    /// <summary>Whether the widget will be visible once it is shown; hosts plan their layout with it.</summary>
    public virtual bool GetWidgetStateOnShow() => true;

    /// <summary>Whether it still shows the player something new; hosts offer nothing else before it stands still.</summary>
    public virtual bool IsMoving => false;
}
