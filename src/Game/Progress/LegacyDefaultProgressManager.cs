namespace Twinsight.Game;

/// <summary>Keeps what the player has achieved in each level of the main ladder: wins and tokens.</summary>
/// <remarks>The place on the ladder is kept by the <see cref="DefaultProgressManager"/>.</remarks>
internal sealed class LegacyDefaultProgressManager(IQuorAbController abController, LevelsProgressManager levelsProgressManager, PaintpairHelper paintpairHelper)
{
    private LevelsContent? _levelsContent;
    private bool _isTokenSetForTutorialLevel;

    /// <param name="levelsContent">The new catalogue.</param>
    /// <param name="actual">The player's level in the catalogue before it; null when there was none.</param>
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

    /// <summary>Who is past the tutorial has gold for it, also who won it before there were tokens.</summary>
    private void GiveTutorialToken(Level? level)
    {
        if (level == null || _isTokenSetForTutorialLevel || !ComboHelper.IsEnabled) return;
        if (_levelsContent?.TutorialLevel is not { } tutorial || level.Equals(tutorial) || !levelsProgressManager.IsComplete(tutorial)) return;
        ComboHelper.SetLevelToken(tutorial, TokenType.Gold);
        _isTokenSetForTutorialLevel = true;
    }

    /// <summary>Where the player sees all levels, one who is past the tutorial has it completed.</summary>
    private void CompleteTutorial(Level? actual)
    {
        if (actual == null || _levelsContent?.TutorialLevel is not { } tutorial || actual.Equals(tutorial)) return;
        if ((DevicePrefsManager.IsLibraryMode || paintpairHelper.IsEnabled) && !levelsProgressManager.IsComplete(tutorial)) SetProgress(tutorial);
    }
}
