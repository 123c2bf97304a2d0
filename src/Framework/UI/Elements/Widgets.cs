namespace Twinsight.Framework.UI.Elements;

/// <summary>A small element in a menu or result screen, such as the daily goals. The screen only uses this interface.</summary>
public interface IWidgetController
{
    /// <summary>Raised when the widget has become visible.</summary>
    event Action? OnShow;

    /// <summary>Raised when the widget has hidden itself.</summary>
    event Action? OnHide;

    /// <summary>The group that the host uses to fade the widget and to switch its input on and off.</summary>
    Group Group { get; }

    Node ContentParent { get; }

    /// <summary>Initializes the widget. Called once, before it is first shown.</summary>
    void Init();

    void Subscribe();

    void Unsubscribe();

    /// <summary>Asks the widget to show itself. It may stay hidden; <see cref="OnShow"/> is raised if it is visible.</summary>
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

    /// <summary>Whether the widget will be visible when it is shown. Hosts need this to plan their layout.</summary>
    public virtual bool GetWidgetStateOnShow() => true;

    /// <summary>Whether the widget is playing an animation. Hosts wait for its end before they offer anything else.</summary>
    public virtual bool IsMoving => false;
}
