using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Has the next secret level on the disk, and clears away those that were played.</summary>
public sealed class TodaysGoalsPreloader(TodaysGoalsController goals, PreloadController preload)
{
    // The levels that the player sees first are fetched first.
    private const double Patience = 1, SecondTry = 60;

    public void Initialize() => goals.UiDataProvider.Initialized.Then(() => Tween.Call(Patience, PreloadNext).InRealTime());

    private void PreloadNext()
    {
        var provider = goals.LevelsProvider;
        if (provider.ParseLevelPackage(provider.GetActualPackageData()) is not { } levels) return;
        int actual = provider.Data.ActualLevelIndex;
        for (int i = 0; i < levels.Count; i++)
        {
            // Beyond all places of the ladder, where it would count as won once the player is past it.
            var level = new Level(levels[i], false, 1) { Index = int.MaxValue };
            if (i == actual + 1) Fetch(level);
            // The player may be in the middle of today's.
            else if (i != actual || !provider.IsActualLevelOpen) preload.DeleteLevelContent(level, true);
        }
    }

    private void Fetch(Level level)
    {
        preload.PreloadLevel(level);
        Tween.Call(SecondTry, () =>
        {
            if (!preload.ExistZip(level.ContentUrl)) preload.PreloadLevel(level);
        }).InRealTime();
    }
}
