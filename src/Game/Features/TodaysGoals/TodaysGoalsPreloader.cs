using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Downloads the next secret level in advance, and deletes those that were already played.</summary>
public sealed class TodaysGoalsPreloader(TodaysGoalsController goals, PreloadController preloader)
{
    // Wait a moment, because the levels that the player sees first have to be downloaded first.
    private const double StartDelay = 1, RetryDelay = 60;

    public void Initialize() => goals.UiDataProvider.Initialized.Then(() => Tween.Call(StartDelay, PreloadNext).InRealTime());

    private void PreloadNext()
    {
        var provider = goals.LevelsProvider;
        if (provider.ParseLevelPackage(provider.GetActualPackageData()) is not { } levels) return;
        int actual = provider.Data.ActualLevelIndex;
        for (int i = 0; i < levels.Count; i++)
        {
            // A low index would make the level count as won once the player has passed that position on the ladder.
            var level = new Level(levels[i], false, 1) { Index = int.MaxValue };
            if (i == actual + 1) PreloadWithRetry(level);
            // Keep today's level, because the player may have started it.
            else if (i != actual || !provider.IsActualLevelOpen) preloader.DeleteLevelContent(level, true);
        }
    }

    private void PreloadWithRetry(Level level)
    {
        preloader.PreloadLevel(level);
        Tween.Call(RetryDelay, () =>
        {
            if (!preloader.ExistZip(level.ContentUrl)) preloader.PreloadLevel(level);
        }).InRealTime();
    }
}
