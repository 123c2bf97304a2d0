namespace Twinsight.Framework.UI.Elements;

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
}
