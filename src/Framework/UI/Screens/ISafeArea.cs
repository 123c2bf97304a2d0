namespace Twinsight.Framework.UI.Screens;

/// <summary>Keeps something within the part of the screen that nothing covers.</summary>
public interface ISafeArea
{
    /// <summary>Raised after each adaptation.</summary>
    event Action? Applied;

    bool IsApplied { get; }

    void Apply();
}
