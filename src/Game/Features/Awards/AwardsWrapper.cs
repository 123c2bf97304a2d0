/*
 * Keeps no count of its own; the unwatched number and its change event come from the manager.
 */
using Twinsight.Awards;

namespace Twinsight.Game;

/// <summary>Provides the trophy cabinet to the menus.</summary>
public sealed class AwardsWrapper(AwardsManager awards) : IMenuAwards
{
    /// <summary>
    /// Handlers attach to the manager's event, not to this object.
    /// </summary>
    public event Action? UnwatchedCountChanged
    {
        add => awards.UnwatchedCountChanged += value;
        remove => awards.UnwatchedCountChanged -= value;
    }

    public int GetTotalUnwatched() => awards.GetTotalUnwatched();

    public void Open(IWindowsManager windows) => AwardsScreenVc.Open(windows);
}
