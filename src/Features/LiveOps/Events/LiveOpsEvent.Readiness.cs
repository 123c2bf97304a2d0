using System.Globalization;

namespace Twinsight.LiveOps;

public sealed partial class LiveOpsEvent
{
    // What starts an event: its packs may still be on their way, but the menu can show it.
    private const InitState ReadyToStart = InitState.pass_conditions | InitState.validate_banner | InitState.no_active_event;

    // The version of each pack that was looked at, so that a bad one is reported once.
    private readonly Dictionary<LiveOpsResourceType, string?> _validated = [];

    private LiveOpsConditionCheckerBase? _checker;
    private bool _hasNews;

    /// <summary>Whether its screen can be opened.</summary>
    public bool IsInitialized => InitState == InitState.Initialized;

    /// <summary>Whether its packs are being looked at.</summary>
    internal bool IsReading { get; private set; }

    /// <summary>How its screens look; null as long as that is not known.</summary>
    public LiveOpsBundleData? BundleData { get; private set; }

    /// <summary>What the menu shows of it; null as long as that is not known.</summary>
    public LiveOpsBannerData? Banner { get; private set; }

    internal LiveOpsLocalizationSettings? LocalizationSettings { get; private set; }

    /// <summary>The steps to its start that are done; none is ever taken back.</summary>
    public InitState InitState { get; private set; }

    public bool Has(InitState steps) => (InitState & steps) == steps;

    /// <summary>Takes steps that are done, starts the event if it can start now, and lets the controller begin the next steps, which come here too.</summary>
    internal void GoOn(InitState done)
    {
        if (Has(done)) return;
        var previous = InitState;
        InitState |= done;
        const InitState looks = InitState.validate_res | InitState.validate_local;
        if (Has(looks) && (previous & looks) != looks) _controller.InitializeEventData(this);
        if (Has(ReadyToStart) && State == LiveOpsEventState.Idle) ChangeState(LiveOpsEventState.Started);
        if (IsInitialized)
        {
            SetCustomValue(LiveOpsEventProgress.WasInitialized, null);
            LiveOpsAnalytics.LiveOpsState(this, LiveOpsAnalytics.AnalyticsEventState.state_active);
        }
        else LiveOpsAnalytics.LiveOpsState(this, LiveOpsAnalytics.AnalyticsEventState.state_wait, LiveOpsAnalytics.MissingSteps(InitState));
        _controller.EventInitializationChanged(this, InitState, previous);
    }

    /// <summary>Waits until the player may take part, and goes on then.</summary>
    internal void StartChecking()
    {
        if (_checker is { IsStarted: false } checker)
        {
            checker.StartChecking(Config.GetConditionsMeta(), Progress.Current, () =>
            {
                _checker = null;
                GoOn(InitState.pass_conditions);
            });
        }
        else if (_checker == null) GoOn(InitState.pass_conditions);
    }

    internal void StopChecking() => _checker?.StopChecking();

    /// <summary>Reads what the menu shows of the event, if it is there, and goes on: that may start the event.</summary>
    internal void TryToValidateBanner() => GoOn(ValidateBanner());

    /// <summary>Begins to read the packs, which are all there by now, and forgets what was noted of an event that has not started.</summary>
    internal void InitializeData()
    {
        if (Has(InitState.Data)) return;
        _hasNews = IsReading;
        if (IsReading) return;
        if (State < LiveOpsEventState.Started) Progress = LiveOpsEventProgress.GetStartProgress(Config);
        _controller.Run(ReadPacks());
    }

    /// <summary>Reads the packs over several frames, and goes on. An event that only this starts comes here again for its levels.</summary>
    private IEnumerator<Wait> ReadPacks()
    {
        InitState earned;
        IsReading = true;
        try
        {
            // The first event begins with the last find of a new player's first level, whose frame has enough to do.
            yield return Wait.Room;
            earned = ValidateLocalization() | ValidateBanner();
            yield return Wait.Room;
            earned |= ValidateResources() | ValidateLevelPack();
            yield return Wait.Room;
        }
        finally
        {
            IsReading = false;
        }
        GoOn(earned);
        // Another copy of a pack may have come meanwhile.
        if (_hasNews) _controller.TryToInitializeSelected();
    }

    /// <summary>The packs of which a newer version may still be taken. The others are in use.</summary>
    internal List<PackId> GetAllowedToUpdatePacks()
    {
        var packs = new List<PackId>();
        if (IsReading) return packs;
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

    // Each of these four reads a pack, and gives back the steps that this has done. What becomes of a bad one, End decides.
    // The last one also fits the player's saved progress to the levels.

    private InitState ValidateLocalization()
    {
        if (!Begin(InitState.validate_local, LiveOpsResourceType.Localization, Config.localization)) return 0;
        LocalizationSettings = _controller.ResourceManager.LoadResource<LiveOpsLocalizationSettings>(
            Config.localization?.id ?? 0, LiveOpsResourceType.Localization);
        return End(InitState.validate_local, LiveOpsResourceType.Localization, Config.localization, LocalizationSettings != null, "wrong_localization");
    }

    private InitState ValidateResources()
    {
        if (!Begin(InitState.validate_res, LiveOpsResourceType.ResourcePack, Config.resource_pack)) return 0;
        BundleData = _controller.ResourceManager.LoadResource<LiveOpsBundleData>(Config.resource_pack?.id ?? 0, LiveOpsResourceType.ResourcePack);
        return End(InitState.validate_res, LiveOpsResourceType.ResourcePack, Config.resource_pack, BundleData != null, "wrong_resources");
    }

    private InitState ValidateBanner()
    {
        if (!Has(InitState.download_banner)) return 0;
        InitState earned = 0;
        if (Config.banner_pack is { } pack)
        {
            if (!Begin(InitState.validate_banner, LiveOpsResourceType.Banner, pack)) return 0;
            Banner = _controller.ResourceManager.LoadResource<LiveOpsBannerData>(pack.id, LiveOpsResourceType.Banner);
        }
        else
        {
            if (Has(InitState.validate_banner)) return 0;
            earned = ValidateResources();
            // What keeps the screens from being shown was reported already.
            if (BundleData == null) return earned;
            Banner = LiveOpsBannerData.Of(BundleData);
        }
        string type = _controller.AppState.GetBannerType();
        return earned | End(InitState.validate_banner, LiveOpsResourceType.Banner, Config.banner_pack, Banner != null,
            type.Length == 0 ? "wrong_banner" : $"wrong_banner_type_{type}");
    }

    private InitState ValidateLevelPack()
    {
        if (!Has(ReadyToStart) || !Begin(InitState.validate_levels, LiveOpsResourceType.LevelsPack, Config.level_pack)) return 0;
        return End(InitState.validate_levels, LiveOpsResourceType.LevelsPack, Config.level_pack,
            Implementation.Initialize(out var error) && AskGame(out error), error);
    }

    /// <summary>Asks the game whether it can play the levels, once for each version of their pack: what it says is saved.</summary>
    private bool AskGame(out string? error)
    {
        string key = string.Create(CultureInfo.InvariantCulture, $"{Config.level_pack?.id}{Config.level_pack?.updated_at}");
        if (GetCustomValue(key, out error)) return string.IsNullOrEmpty(error);
        bool isValid = _controller.AppState.ValidateLevelPack(out error);
        SetCustomValue(key, isValid ? null : error);
        return isValid;
    }

    /// <summary>Begins to look at a pack; false when it was found good, when this version of it was found bad, or when it is on its way again.</summary>
    private bool Begin(InitState step, LiveOpsResourceType type, LiveOpsConfigResource? pack)
    {
        if (pack == null || Has(step)) return false;
        if (_controller.ResourceManager.GetResourceVersion(new PackId(type, pack.id)) is not { } stored || _validated.GetValueOrDefault(type) == stored)
            return false;
        // Not the one that is offered: that may still be on its way.
        _validated[type] = stored;
        return true;
    }

    /// <summary>Takes what was found: gives back the step that is done, or reports the fault and has the pack deleted; a damaged one is fetched anew.</summary>
    private InitState End(InitState step, LiveOpsResourceType type, LiveOpsConfigResource? pack, bool isValid, string? error)
    {
        if (isValid) return step;
        LiveOpsAnalytics.LiveopsValidationError(Config, LiveOpsAnalytics.FailReason.content, error);
        // Another copy of the same version may be good.
        if (pack != null && _controller.ResourceManager.Discard(new PackId(type, pack.id), Config)) _validated.Remove(type);
        return 0;
    }
}

/// <summary>The steps to an event's start.</summary>
[Flags]
public enum InitState
{
    download_banner = 1,
    /// <summary>All packs are there, and with them the banner.</summary>
    download_packs = 3,
    pass_conditions = 4,
    validate_banner = 8,
    validate_res = 16,
    validate_local = 32,
    validate_levels = 64,
    /// <summary>It is the one event that the player has now.</summary>
    no_active_event = 128,
    /// <summary>All packs were read.</summary>
    Data = validate_banner | validate_res | validate_local | validate_levels,
    Initialized = 255,
}
