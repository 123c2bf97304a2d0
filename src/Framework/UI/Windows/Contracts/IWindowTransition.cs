namespace Twinsight.Framework.UI.Windows;

/// <summary>A way from one window to another, in place of their own animations.</summary>
public interface IWindowTransition
{
    /// <param name="onComplete">Called once, at the end.</param>
    void Transition(Node oldWindow, Node newWindow, Action onComplete);
}
