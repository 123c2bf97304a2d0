namespace Twinsight.Game;

/// <summary>Saves the wins and medals of each level on the main ladder.</summary>
/// <remarks>The player's position on the ladder is saved by <see cref="DefaultProgressManager"/>.</remarks>
internal sealed class LegacyDefaultProgressManager(IQuorAbController abController, LevelsProgressManager levelsProgressManager, PaintpairHelper paintpair)
{
    private LevelsContent? _levelsContent;
    private bool _isTokenSetForTutorialLevel;

    /// <param name="levelsContent">The new catalogue.</param>
    /// <param name="actual">The player's next level in the previous catalogue; null if there was none.</param>
    public void OnUpdateLevelContent(LevelsContent levelsContent, Level? actual)
    {
        _levelsContent = levelsContent;
        GiveTutorialToken(actual);
        CompleteTutorial(actual);
        DefaultProgressMigrationHelper.MigrateForAbNewCoreOn(this, levelsContent, abController);
    }

    public bool IsComplete(string levelUrl, int index) => levelsProgressManager.IsComplete(levelUrl, index);

    public void SetProgress(Level? level)
    {
        if (level == null) return;
        levelsProgressManager.SetComplete(level);
        ComboHelper.UpdateLevelToken(level);
        GiveTutorialToken(level);
    }

    /// <summary>Gives gold for the tutorial level to players who completed it, including those who did so before medals existed.</summary>
    private void GiveTutorialToken(Level? level)
    {
        if (level == null || _isTokenSetForTutorialLevel || !ComboHelper.IsEnabled) return;
        if (_levelsContent?.TutorialLevel is not { } tutorial || level.Equals(tutorial) || !levelsProgressManager.IsComplete(tutorial)) return;
        ComboHelper.SetLevelToken(tutorial, TokenType.Gold);
        _isTokenSetForTutorialLevel = true;
    }

    /// <summary>Marks the tutorial level as won for players who are past it, if the menu shows all levels.</summary>
    private void CompleteTutorial(Level? actual)
    {
        if (actual == null || _levelsContent?.TutorialLevel is not { } tutorial || actual.Equals(tutorial)) return;
        if ((DevicePrefsManager.IsLibraryMode || paintpair.IsEnabled) && !levelsProgressManager.IsComplete(tutorial)) SetProgress(tutorial);
    }
}
