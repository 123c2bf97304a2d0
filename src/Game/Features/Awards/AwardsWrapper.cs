using Twinsight.Awards;

namespace Twinsight.Game;

/// <summary>The trophy cabinet as the menus know it.</summary>
public sealed class AwardsWrapper(AwardsManager awards) : IMenuAwards
{
    public event Action? UnwatchedCountChanged
    {
        add => awards.UnwatchedCountChanged += value;
        remove => awards.UnwatchedCountChanged -= value;
    }

    public int GetTotalUnwatched() => awards.GetTotalUnwatched();

    public void Open(IWindowsManager windows) => AwardsScreenVc.Open(windows);
}
