namespace Twinsight.Framework.UI.Windows;

/// <summary>A component beside a view that lets the window appear.</summary>
public interface IShowAnimation
{
    /// <param name="showLogic">Makes the window visible and puts it in front; called first.</param>
    /// <param name="onComplete">Called at the end.</param>
    void PlayShow(Action showLogic, Action onComplete);
}
