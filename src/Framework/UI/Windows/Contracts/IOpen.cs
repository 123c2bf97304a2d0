namespace Twinsight.Framework.UI.Windows;

/// <summary>A window that is told something when it is opened.</summary>
public interface IOpen<in V>
{
    /// <summary>Comes before the window is shown.</summary>
    void Open(V value);
}
