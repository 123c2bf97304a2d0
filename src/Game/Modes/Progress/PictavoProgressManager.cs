namespace Twinsight.Game;

/// <summary>Walks through the pictures of the picture-pieces game, and begins anew after the last.</summary>
public sealed class PictavoProgressManager(IDataProvider dataProvider, LevelsContent levelsContent, PaintpairHelper paintpairHelper) : IProgressManager
{
    /// <summary>How many pictures were completed in their order.</summary>
    public int CompletedLevelsCount { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Level? Actual => throw new NotImplementedException();

    public Level? First => throw new NotImplementedException();

    public Level? GetLevelByIndex(int index) => throw new NotImplementedException();

    public bool IsCompleted(string levelId) => throw new NotImplementedException();

    /// <param name="level">The picture.</param>
    /// <param name="isProgressionLevel">Whether it was next in the order.</param>
    /// <param name="isCompletedJustNow">Whether it was not complete before.</param>
    /// <param name="withError">Whether it is only passed over, because it can't be played. That earns no keys.</param>
    public void CompleteLevel(Level level, bool isProgressionLevel, bool isCompletedJustNow, bool withError) => throw new NotImplementedException();
}
