namespace Twinsight.Framework.UI.Elements;

/// <summary>The way that a banner comes and goes.</summary>
public interface IBannerAnimation
{
    void Show(bool animated, Action? callback);

    void Hide(bool animated, Action? callback);

    /// <summary>Brings what is running to its end at once.</summary>
    void DoFinalize();
}
