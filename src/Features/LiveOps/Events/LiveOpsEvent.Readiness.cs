using System.Globalization;

namespace Twinsight.LiveOps;

public sealed partial class LiveOpsEvent
{
    // With these steps done, the menu can show the event and it starts, even if some packs are still being downloaded.
    private const InitState ReadyToStart = InitState.pass_conditions | InitState.validate_banner | InitState.no_active_event;

    // The version of each pack that was validated last, so that an invalid pack is reported only once.
    private readonly Dictionary<LiveOpsResourceType, string?> _validated = [];

    private LiveOpsConditionCheckerBase? _checker;
    private bool _hasNewPacks;

    /// <summary>Whether the event's screen can be opened.</summary>
    public bool IsInitialized => InitState == InitState.Initialized;

    /// <summary>Whether the event's packs are being read.</summary>
    internal bool IsReadingPacks { get; private set; }

    /// <summary>The look of the event's screens; null until it is loaded.</summary>
    public LiveOpsBundleData? BundleData { get; private set; }

    /// <summary>The content of the event's banner in the menu; null until it is loaded.</summary>
    public LiveOpsBannerData? Banner { get; private set; }

    internal LiveOpsLocalizationSettings? LocalizationSettings { get; private set; }

    /// <summary>The completed steps of the event's preparation. A step is never removed.</summary>
    public InitState InitState { get; private set; }

    public bool Has(InitState steps) => (InitState & steps) == steps;

    /// <summary>
    /// Adds completed steps, starts the event if it is ready, and lets the controller begin the next steps, which may call this method again.
    /// </summary>
    internal void CompleteSteps(InitState done)
    {
        if (Has(done)) return;
        var previous = InitState;
        InitState |= done;
        const InitState looks = InitState.validate_res | InitState.validate_local;
        if (Has(looks) && (previous & looks) != looks) _liveOps.InitializeEventData(this);
        if (Has(ReadyToStart) && State == LiveOpsEventState.Idle) ChangeState(LiveOpsEventState.Started);
        if (IsInitialized)
        {
            SetCustomValue(LiveOpsEventProgress.WasInitialized, null);
            LiveOpsAnalytics.LiveOpsState(this, LiveOpsAnalytics.AnalyticsEventState.state_active);
        }
        else LiveOpsAnalytics.LiveOpsState(this, LiveOpsAnalytics.AnalyticsEventState.state_wait, LiveOpsAnalytics.MissingSteps(InitState));
        _liveOps.EventInitializationChanged(this, InitState, previous);
    }

    /// <summary>Waits until the player meets the conditions, then completes that step.</summary>
    internal void StartChecking()
    {
        if (_checker is { IsStarted: false } checker)
        {
            checker.StartChecking(Config.GetConditionsMeta(), Progress.Current, () =>
            {
                _checker = null;
                CompleteSteps(InitState.pass_conditions);
            });
        }
        else if (_checker == null) CompleteSteps(InitState.pass_conditions);
    }

    internal void StopChecking() => _checker?.StopChecking();

    /// <summary>Reads the content of the banner if it has been downloaded. This may start the event.</summary>
    internal void TryToValidateBanner() => CompleteSteps(ValidateBanner());

    /// <summary>Starts to read the packs, all of which have been downloaded. Resets the progress of an event that has not started.</summary>
    internal void InitializeData()
    {
        if (Has(InitState.Data)) return;
        _hasNewPacks = IsReadingPacks;
        if (IsReadingPacks) return;
        if (State < LiveOpsEventState.Started) Progress = LiveOpsEventProgress.GetStartProgress(Config);
        _liveOps.Run(ReadPacks());
    }

    /// <summary>Reads the packs over several frames. If this starts the event, it runs again to read the levels.</summary>
    private IEnumerator<Wait> ReadPacks()
    {
        InitState earned;
        IsReadingPacks = true;
        try
        {
            // The first event begins when a new player finds the last difference of the first level, and that frame has no time left.
            yield return Wait.IfFrameIsFull;
            earned = ValidateLocalization() | ValidateBanner();
            yield return Wait.IfFrameIsFull;
            earned |= ValidateResources() | ValidateLevelPack();
            yield return Wait.IfFrameIsFull;
        }
        finally
        {
            IsReadingPacks = false;
        }
        CompleteSteps(earned);
        // A pack may have been downloaded again in the meantime.
        if (_hasNewPacks) _liveOps.TryToInitializeSelected();
    }

    /// <summary>Returns the packs that can be updated. The others have been read and are in use.</summary>
    internal List<PackId> GetAllowedToUpdatePacks()
    {
        var packs = new List<PackId>();
        if (IsReadingPacks) return packs;
        Add(InitState.validate_banner, LiveOpsResourceType.Banner, Config.banner_pack);
        Add(InitState.validate_res, LiveOpsResourceType.ResourcePack, Config.resource_pack);
        Add(InitState.validate_local, LiveOpsResourceType.Localization, Config.localization);
        Add(InitState.validate_levels, LiveOpsResourceType.LevelsPack, Config.level_pack);
        return packs;

        void Add(InitState step, LiveOpsResourceType type, LiveOpsConfigResource? pack)
        {
            if (pack != null && !Has(step)) packs.Add(new PackId(type, pack.id));
        }
    }

    // The next four methods each read a pack and return the completed steps. End reports and deletes an
    // invalid pack. ValidateLevelPack also adapts the player's saved progress to the levels.

    private InitState ValidateLocalization()
    {
        if (!StartValidation(InitState.validate_local, LiveOpsResourceType.Localization, Config.localization)) return 0;
        LocalizationSettings = _liveOps.ResourceManager.LoadResource<LiveOpsLocalizationSettings>(
            Config.localization?.id ?? 0, LiveOpsResourceType.Localization);
        return End(InitState.validate_local, LiveOpsResourceType.Localization, Config.localization, LocalizationSettings != null, "wrong_localization");
    }

    private InitState ValidateResources()
    {
        if (!StartValidation(InitState.validate_res, LiveOpsResourceType.ResourcePack, Config.resource_pack)) return 0;
        BundleData = _liveOps.ResourceManager.LoadResource<LiveOpsBundleData>(Config.resource_pack?.id ?? 0, LiveOpsResourceType.ResourcePack);
        return End(InitState.validate_res, LiveOpsResourceType.ResourcePack, Config.resource_pack, BundleData != null, "wrong_resources");
    }

    private InitState ValidateBanner()
    {
        if (!Has(InitState.download_banner)) return 0;
        InitState earned = 0;
        if (Config.banner_pack is { } pack)
        {
            if (!StartValidation(InitState.validate_banner, LiveOpsResourceType.Banner, pack)) return 0;
            Banner = _liveOps.ResourceManager.LoadResource<LiveOpsBannerData>(pack.id, LiveOpsResourceType.Banner);
        }
        else
        {
            if (Has(InitState.validate_banner)) return 0;
            earned = ValidateResources();
            // The error in the resource pack has already been reported.
            if (BundleData == null) return earned;
            Banner = LiveOpsBannerData.Of(BundleData);
        }
        string type = _liveOps.AppState.GetBannerType();
        return earned | End(InitState.validate_banner, LiveOpsResourceType.Banner, Config.banner_pack, Banner != null,
            type.Length == 0 ? "wrong_banner" : $"wrong_banner_type_{type}");
    }

    private InitState ValidateLevelPack()
    {
        if (!Has(ReadyToStart) || !StartValidation(InitState.validate_levels, LiveOpsResourceType.LevelsPack, Config.level_pack)) return 0;
        return End(InitState.validate_levels, LiveOpsResourceType.LevelsPack, Config.level_pack,
            Implementation.Initialize(out var error) && ValidateLevelsInGame(out error), error);
    }

    /// <summary>Asks the game whether it can play the levels. The answer is saved for each version of the levels pack.</summary>
    private bool ValidateLevelsInGame(out string? error)
    {
        string key = string.Create(CultureInfo.InvariantCulture, $"{Config.level_pack?.id}{Config.level_pack?.updated_at}");
        if (GetCustomValue(key, out error)) return string.IsNullOrEmpty(error);
        bool isValid = _liveOps.AppState.ValidateLevelPack(out error);
        SetCustomValue(key, isValid ? null : error);
        return isValid;
    }

    /// <summary>Starts to validate a pack; returns false if this version was already validated or the pack is being downloaded again.</summary>
    private bool StartValidation(InitState step, LiveOpsResourceType type, LiveOpsConfigResource? pack)
    {
        if (pack == null || Has(step)) return false;
        if (_liveOps.ResourceManager.GetResourceVersion(new PackId(type, pack.id)) is not { } stored || _validated.GetValueOrDefault(type) == stored)
            return false;
        // Not the offered version, which may still be downloading.
        _validated[type] = stored;
        return true;
    }

    /// <summary>
    /// Ends the validation of a pack: returns the completed step, or reports the error and deletes the pack. A damaged pack is downloaded again.
    /// </summary>
    private InitState End(InitState step, LiveOpsResourceType type, LiveOpsConfigResource? pack, bool isValid, string? error)
    {
        if (isValid) return step;
        LiveOpsAnalytics.LiveopsValidationError(Config, LiveOpsAnalytics.FailReason.content, error);
        // A new copy of the same version may be valid.
        if (pack != null && _liveOps.ResourceManager.Discard(new PackId(type, pack.id), Config)) _validated.Remove(type);
        return 0;
    }
}

/// <summary>The steps of an event's preparation.</summary>
[Flags]
public enum InitState
{
    download_banner = 1,
    /// <summary>All packs have been downloaded, including the banner.</summary>
    download_packs = 3,
    pass_conditions = 4,
    validate_banner = 8,
    validate_res = 16,
    validate_local = 32,
    validate_levels = 64,
    /// <summary>The event is the player's current one.</summary>
    no_active_event = 128,
    /// <summary>All packs have been read.</summary>
    Data = validate_banner | validate_res | validate_local | validate_levels,
    Initialized = 255,
}
