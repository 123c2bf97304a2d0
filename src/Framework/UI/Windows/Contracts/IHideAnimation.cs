namespace Twinsight.Framework.UI.Windows;

/// <summary>A component beside a view that lets the window disappear.</summary>
public interface IHideAnimation
{
    /// <param name="hideLogic">Makes the window invisible; called when the animation is over.</param>
    /// <param name="onComplete">Called after that.</param>
    void PlayHide(Action hideLogic, Action onComplete);
}
