namespace Twinsight.Game;

/// <summary>Learns which levels there are: from the content server, from what it said last, or from what came with the program.</summary>
public sealed class DownloadContentController
{
    public DownloadContentController(
        GameGlobalSettings globalSettings,
        DifficultySelectorProgressManager difficultySelectorManager,
        DefaultProgressManager defaultProgressManager,
        PreloadController preloadController,
        TwinsightAnalytics twinsightAnalytics,
        QuorvaneUtils quorvaneUtils,
        IQuorAbController abController,
        LevelsContent levelsContent,
        QvrContentDownloader qvrDownloader,
        QvrPreviewPacksInfoDownloader qvrPreviewPacksInfoDownloader,
        AppVersionHelper appVersionHelper,
        QvrPremiumContentDownloader qvrPremiumDownloader,
        QvrPaintpairContentDownloader qvrPaintpairContentDownloader,
        GameplaySettingsProvider gameplaySettingsProvider,
        PaintpairHelper paintpairHelper) => throw new NotImplementedException();

    /// <summary>Raised once, when all catalogues are there. New ones that come with a later session only raise the events of <see cref="LevelsContent"/>.</summary>
    public event Action<LevelsContent>? ContentJsonUpdated;

    /// <summary>Whether the catalogues are there.</summary>
    public bool IsUpdated { get; private set; }

    public LevelsContent LevelsContent => throw new NotImplementedException();

    /// <summary>That of the ladder in use.</summary>
    public ProgressManager ProgressManager => throw new NotImplementedException();

    /// <summary>Begins as soon as all A/B tests have started.</summary>
    public void Initialize() => throw new NotImplementedException();
}
