namespace Twinsight.Game.Pictavo;

/// <summary>Marks a picture as completed and deletes the record of its placed pieces.</summary>
/// <param name="withError">Whether the picture was skipped because it can't be played. The record of its placed pieces is then kept.</param>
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
