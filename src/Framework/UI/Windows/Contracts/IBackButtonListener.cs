namespace Twinsight.Framework.UI.Windows;

/// <summary>Hears the back key for a window manager.</summary>
public interface IBackButtonListener
{
    /// <summary>What a press does.</summary>
    Action? BackClick { get; set; }
}
