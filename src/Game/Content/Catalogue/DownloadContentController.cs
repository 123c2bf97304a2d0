/*
 * Catalogues are loaded in two ways. At startup, Initialize waits for the A/B tests, then LoadAll
 * starts the downloads, and each result passes through Update into the shared LevelsContent. The
 * callback that brings _pendingCount to zero runs CompleteLoad, which fills gaps from the built-in
 * JSON, informs the progress manager and the preloader, and raises AllLoaded. Later session starts
 * go through StartNewSession, which uses the same update methods but neither the counter nor
 * CompleteLoad.
 */
namespace Twinsight.Game;

/// <summary>Loads the catalogues of levels: from the content server, from the last downloaded copy, or from the files shipped with the program.</summary>
public sealed class DownloadContentController
{
    // The splash screen waits for the first catalogues, so their timeout is short.
    private const int StartTimeOut = 5, SessionTimeOut = 60;

    private readonly GameGlobalSettings _globalSettings;
    private readonly Ladders _ladders;
    private readonly PreloadController _preloader;
    private readonly TwinsightAnalytics _analytics;
    private readonly IQuorAbController _abController;
    private readonly QvrContentDownloader _qvrDownloader;
    private readonly QvrPreviewPacksInfoDownloader _qvrPreviewPacksInfoDownloader;
    private readonly AppVersionHelper _appVersion;
    private readonly QvrPremiumContentDownloader _qvrPremiumDownloader;
    private readonly QvrPaintpairContentDownloader _qvrPaintpairContentDownloader;
    private readonly PaintpairHelper _paintpair;
    /// <summary>
    /// Startup catalogues still awaited: one for the ladder, plus one each for premium and art
    /// levels if they are enabled. Preview lists are not counted, so AllLoaded can be raised before
    /// they arrive.
    /// </summary>
    private int _pendingCount;

    public DownloadContentController(
        GameGlobalSettings globalSettings,
        Ladders ladders,
        PreloadController preloader,
        TwinsightAnalytics analytics,
        QuorvaneUtils utils,
        IQuorAbController abController,
        LevelsContent levelsContent,
        QvrContentDownloader qvrDownloader,
        QvrPreviewPacksInfoDownloader qvrPreviewPacksInfoDownloader,
        AppVersionHelper appVersion,
        QvrPremiumContentDownloader qvrPremiumDownloader,
        QvrPaintpairContentDownloader qvrPaintpairContentDownloader,
        PaintpairHelper paintpair)
    {
        _globalSettings = globalSettings;
        _ladders = ladders;
        _preloader = preloader;
        _analytics = analytics;
        _abController = abController;
        LevelsContent = levelsContent;
        _qvrDownloader = qvrDownloader;
        _qvrPreviewPacksInfoDownloader = qvrPreviewPacksInfoDownloader;
        _appVersion = appVersion;
        _qvrPremiumDownloader = qvrPremiumDownloader;
        _qvrPaintpairContentDownloader = qvrPaintpairContentDownloader;
        _paintpair = paintpair;
        // CompleteLoad checks the number of levels and not just for null, so this empty catalogue
        // still counts as missing there.
        levelsContent.TwsLevels = new Levels();
        utils.AppController.SessionStateChanged += StartNewSession;
    }

    /// <summary>Set when all catalogues are loaded at startup. Updates in later sessions only raise the events of <see cref="LevelsContent"/>.</summary>
    public OneTimeEvent AllLoaded { get; } = new();

    /// <summary>
    /// One instance is kept throughout; new catalogues replace its properties, so whoever holds
    /// this object sees them.
    /// </summary>
    public LevelsContent LevelsContent { get; }

    /// <summary>The progress manager of the ladder in use.</summary>
    public ProgressManager ProgressManager => _ladders.Current;

    /// <summary>Loads the catalogues as soon as all A/B tests have started.</summary>
    public void Initialize() => _abController.AllTestsStarted.Then(LoadAll);

    private void LoadAll()
    {
        // Both colours get a list before any request starts: the local copy, or the built-in list
        // if there is none.
        foreach (bool color in new[] { true, false }) UpdatePreviewPacksInfo(_qvrPreviewPacksInfoDownloader.GetPreviewPacksInfoFromLocal(color), color);
        // The callbacks run in a later frame, so all downloads are counted in _pendingCount before the first one ends.
        Load(_qvrDownloader, LoadLevelComplete);
        if (RemoteValues.PremiumLevelsEnabled.IsOn) Load(_qvrPremiumDownloader, UpdatePremium);
        if (_paintpair.IsEnabled) Load(_qvrPaintpairContentDownloader, UpdateArt);
    }

    /// <summary>
    /// Starts one counted startup download. The count is right only because LoadLevels calls back
    /// exactly once: with premium and art enabled it rises to 3, then falls to 2, 1 and 0. A lost
    /// callback would keep AllLoaded from ever being raised.
    /// </summary>
    private void Load(ContentDownloaderBase downloader, Action<Levels> update)
    {
        _pendingCount++;
        downloader.LoadLevels(levels =>
        {
            // Must come before the decrement, so that CompleteLoad already sees the last catalogue
            // and doesn't replace it with the built-in one.
            update(levels);
            if (--_pendingCount == 0) CompleteLoad();
        }, alwaysUpdate: false, StartTimeOut);
    }

    /// <summary>
    /// Used only at startup; later sessions pass UpdateLadder instead and so don't request the
    /// preview lists again.
    /// </summary>
    private void LoadLevelComplete(Levels levels)
    {
        UpdateLadder(levels);
        if (!DevicePrefsManager.IsLibraryMode && !_paintpair.IsEnabled) return;
        // Each pass has its own color variable, so a callback that runs later still stores its
        // list under the right colour.
        foreach (bool color in new[] { true, false })
            _qvrPreviewPacksInfoDownloader.LoadPreviewPacksInfo(info => UpdatePreviewPacksInfo(info, color), alwaysUpdate: false, StartTimeOut, color);
    }

    private void UpdateLadder(Levels levels) => Update(levels, () => LevelsContent.TwsLevels = levels);

    private void UpdatePremium(Levels levels) => Update(levels, () => LevelsContent.PremiumLevels = levels);

    private void UpdateArt(Levels levels) => Update(levels, () => LevelsContent.ArtLevels = levels);

    /// <summary>Applies the new catalogue unless it is empty.</summary>
    private void Update(Levels levels, Action take)
    {
        // A null or empty list leaves the earlier catalogue in place, for example when a session
        // update finds nothing usable. The analytics event below is sent in either case.
        if (levels.levels is { Count: > 0 }) take();
        _analytics.SendLevelOnDeviceEvent(_preloader.GetDownloadLevelsCount());
    }

    /// <summary>
    /// A failed download already falls back to the local copy, so null means that no usable copy is
    /// left. Both colours share the same built-in list.
    /// </summary>
    private void UpdatePreviewPacksInfo(PreviewPacksInfo? info, bool color) =>
        LevelsContent.SetPreviewPackInfo(info ?? ParseBuiltIn<PreviewPacksInfo>(_globalSettings.PreviewPacksInfoJsonAndroid), color);

    /// <summary>Uses the catalogues shipped with the program where none was downloaded, then reports that loading is complete.</summary>
    private void CompleteLoad()
    {
        if (LevelsContent.TwsLevels?.levels is not { Count: > 0 }) LevelsContent.TwsLevels = ParseBuiltIn<Levels>(GetEmbeddedJson());
        if (RemoteValues.PremiumLevelsEnabled.IsOn && !LevelsContent.PremiumLevelsAvailable)
        {
            var premium = ParseBuiltIn<Levels>(_globalSettings.LevelsPremium);
            // Built-in catalogues don't pass through the downloader's SetLevelKind, so the flag is
            // set here; the same goes for the art levels below.
            foreach (var level in premium.levels ?? []) level.IsPremium = true;
            LevelsContent.PremiumLevels = premium;
        }
        if (_paintpair.IsEnabled && !LevelsContent.ArtLevelsAvailable)
        {
            var art = ParseBuiltIn<Levels>(_globalSettings.LevelsArt);
            foreach (var level in art.levels ?? []) level.IsArt = true;
            LevelsContent.ArtLevels = art;
        }
        // Comes after the fallbacks, so that a built-in ladder is sorted too.
        if (DevicePrefsManager.IsAbDifficultSelector) LevelsContent.SortLevelsByDifficult();
        ProgressManager.OnUpdateLevelContent(LevelsContent);
        _preloader.OnUpdateJsonContent(LevelsContent);
        // Raised last, so that listeners find the content filled and the progress manager and
        // preloader already informed.
        AllLoaded.Raise();
    }

    private static T ParseBuiltIn<T>(string json) where T : class, new() => new RuntimeJsonProvider().FromJson<T>(json) ?? new T();

    /// <summary>Returns the built-in catalogue of the main ladder for the player's groups in the A/B tests.</summary>
    private string GetEmbeddedJson()
    {
        var all = _globalSettings;
        // The first test with a listed group decides; an unlisted group gives null and passes the
        // choice on to the next test. An "off" group is listed too, so it also ends the search.
        // For example, with no listed group in ab_diffcount_early_new and ab_diffcount2_15 in the
        // second test, the result is LevelsJson15Diff and the later tests are not queried. The
        // first installed version decides only if no test does.
        return Group<AbTests.ab_diffcount_early_new>() switch
        {
            AbTests.ab_diffcount_early_new.ab_diffcount_early_new_off => all.LevelsJson12Diff,
            AbTests.ab_diffcount_early_new.ab_diffcount_early_new_on => all.LevelsJson12DiffAbDiffcountEarlyNewOn,
            _ => null,
        } ?? Group<AbTests.ab_diffcount2>() switch
        {
            AbTests.ab_diffcount2.ab_diffcount2_off => all.LevelsJson10DiffAndroid,
            AbTests.ab_diffcount2.ab_diffcount2_12 => all.LevelsJson12Diff,
            AbTests.ab_diffcount2.ab_diffcount2_15 => all.LevelsJson15Diff,
            _ => null,
        } ?? Group<AbTests.ab_diffcount3>() switch
        {
            AbTests.ab_diffcount3.ab_diffcount3_off or AbTests.ab_diffcount3.ab_diffcount3_10 => all.LevelsJson10DiffAndroid,
            AbTests.ab_diffcount3.ab_diffcount3_12 => all.LevelsJson12Diff,
            _ => null,
        } ?? Group<AbTests.ab_newcore>() switch
        {
            AbTests.ab_newcore.ab_newcore_off_10 => all.LevelsJson10DiffAndroid,
            AbTests.ab_newcore.ab_newcore_off_12 => all.LevelsJson12Diff,
            AbTests.ab_newcore.ab_newcore_off_15 => all.LevelsJson15Diff,
            AbTests.ab_newcore.ab_newcore_on => all.LevelsJsonHard,
            _ => null,
        } ?? Group<AbTests.ab_dynamicdiff>() switch
        {
            AbTests.ab_dynamicdiff.ab_dynamicdiff_off => all.LevelsJson10DiffAndroid,
            AbTests.ab_dynamicdiff.ab_dynamicdiff_1 => all.LevelsJsonDynamic1,
            AbTests.ab_dynamicdiff.ab_dynamicdiff_2 => all.LevelsJsonDynamic2,
            _ => null,
        } ?? (_appVersion.IsFirstInstallVersionEqualOrHigher_2_7_0_android ? all.LevelsJson12Diff : all.LevelsJson10DiffAndroid);

        T Group<T>() where T : struct, Enum => _abController.GetGroup<T>();
    }

    private void StartNewSession(QuorSessionState state)
    {
        // Sessions that start before the tests are ready are skipped, because LoadAll loads the
        // catalogues once they are.
        if (state != QuorSessionState.started || !_abController.AllTestsStarted.HasHappened) return;
        // Calls the downloader directly and not through Load, so _pendingCount stays untouched and
        // AllLoaded is not raised again.
        _qvrDownloader.LoadLevels(UpdateLadder, alwaysUpdate: false, SessionTimeOut);
        _qvrPremiumDownloader.LoadLevels(UpdatePremium, alwaysUpdate: false, SessionTimeOut);
        _qvrPaintpairContentDownloader.LoadLevels(UpdateArt, alwaysUpdate: false, SessionTimeOut);
    }
}
