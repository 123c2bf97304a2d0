namespace Twinsight.Game;

/// <summary>All levels that the game knows: the ladder, premium and art levels, and where their small pictures are.</summary>
public sealed class LevelsContent
{
    public LevelsContent(TutorialSettings tutorialSettings, IQuorAbController abController, GameplaySettingsProvider gameplaySettingsProvider, EventsCounter eventsCounter) =>
        throw new NotImplementedException();

    /// <summary>Raised when there is a new ladder.</summary>
    public event Action? LevelUpdated;

    /// <summary>Raised when it is newly known where the colour (true) or grey pictures are.</summary>
    public event Action<bool>? PreviewsPacksUpdated;

    /// <summary>Whether the ladder goes on with repeated levels when the player comes near its end.</summary>
    public static bool TwsLevelsLooping { get; set; }

    /// <summary>The ladder, which begins with the tutorial level.</summary>
    public Levels? TwsLevels { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Levels? PremiumLevels { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public Levels? ArtLevels { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>Null until all A/B tests have started.</summary>
    public Level? TutorialLevel => throw new NotImplementedException();

    public Levels EasyLevels => throw new NotImplementedException();

    public Levels MediumLevels => throw new NotImplementedException();

    public Levels HardLevels => throw new NotImplementedException();

    public PreviewPacksInfo? ColorPreviewPackInfoJson => throw new NotImplementedException();

    public PreviewPacksInfo? GrayPreviewPackInfoJson => throw new NotImplementedException();

    public bool PremiumLevelsAvailable => throw new NotImplementedException();

    public bool ArtLevelsAvailable => throw new NotImplementedException();

    /// <summary>With the art mode's tutorial level.</summary>
    public int TotalArtLevelsCount => throw new NotImplementedException();

    /// <summary>Whether a premium level is offered before this place of the ladder.</summary>
    public bool HasPremiumLevelWithIndex(int levelIndex) => throw new NotImplementedException();

    /// <summary>The premium level that is offered there; ask first whether there is one.</summary>
    public Level GetPremiumLevelWithIndex(int levelIndex) => throw new NotImplementedException();

    public void SetPreviewPackInfo(PreviewPacksInfo info, bool isColor) => throw new NotImplementedException();

    /// <summary>Sorts the ladder into easy, medium and hard levels.</summary>
    public void SortLevelsByDifficult() => throw new NotImplementedException();

    /// <summary>All levels that are as hard as this one; the whole ladder for a level without a difficulty.</summary>
    public Levels? GetAllLevelsByDifficult(Level? level) => throw new NotImplementedException();

    /// <summary>Lets a level that should have come with the program come from the server from now on.</summary>
    public void TryLoadLevelFromServer(Level level) => throw new NotImplementedException();
}
