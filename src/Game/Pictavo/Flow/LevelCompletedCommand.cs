namespace Twinsight.Game.Pictavo;

/// <summary>Counts a picture as done, and forgets which of its pieces were placed.</summary>
/// <param name="withError">Whether it is only passed over, because it can't be played. When it comes again, its pieces lie where they were.</param>
public sealed class LevelCompletedCommand(bool withError)
{
    public void Execute(LevelModel level)
    {
        bool isFirst = !level.Data.IsCompleted;
        level.Data.IsCompleted = true;
        ProjectContext.Require<PictavoProgressManager>().CompleteLevel(level.TwsLevelData, isProgressionLevel: true, isFirst, withError);
        ProjectContext.Require<PictavoEventSystem>().LevelComplete(level, level.Data.WasUsedHint);
        if (!withError) level.Data.Clear();
    }
}
