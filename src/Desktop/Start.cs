using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.LiveOps;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Desktop;

/// <summary>Opens the window and starts the game or the gallery in it.</summary>
internal static class Start
{
    // Saved data types that are prepared first: the largest ones needed for the menu, then those for a new player's first level.
    internal static readonly Type[] FirstRecords =
    [
        typeof(AwardsManagerData), typeof(LiveOps.ResourceManagerData), typeof(LiveOpsCommonProgress), typeof(LiveOpsEventProgress), typeof(MapProgress),
        typeof(TodaysGoalsData), typeof(DailyChallengeCommonData), typeof(PreviewPacksInfo), typeof(BackendSingleResponse), typeof(LastRequestData),
        typeof(EventProgress), typeof(Levels), typeof(TodaysGoalsBackendBalanceModel), typeof(TodaysGoalsBackendContentModel), typeof(TodaysGoalsBalance),
        typeof(TodaysGoalsActualTasks), typeof(TodaysGoalsLevelsPackContentModel), typeof(LevelProgress), typeof(RichFontFile),
    ];

    // Saved data types that are first needed later, mostly when a level is won.
    internal static readonly Type[] LaterRecords =
    [
        typeof(LevelProgressService.AllLevelsProgress), typeof(DailyLevelProgress), typeof(LiveOpsSequence), typeof(LiveOpsPostcardLevelsProgress),
    ];

    internal static readonly Type[] PackedRecords =
    [
        typeof(LiveOpsBundleData), typeof(LiveOpsLocalizationSettings), typeof(LiveOpsBannerData), typeof(LiveOpsThemeSettings),
    ];

    // Only the version with the gallery has the option --shot.
#if GALLERY
    private const string ScreenlessHint = " --shot draws a page without any screen.";
#else
    private const string ScreenlessHint = "";
#endif

    /// <param name="show">Shows something else instead of the game; null for the game.</param>
    public static void OpenWindow(Options options, IReadOnlyList<string> arguments, Action? show = null)
    {
        using var only = SingleInstance.Claim(options.DataFolder, options.Link).GetAwaiter().GetResult();
        if (only == null)
        {
            Log.Info("Twinsight is already running with these files; its window comes to the front.");
            return;
        }
        ProcessMemory.LimitUnused();
        SystemLibraries.Check();
        // Run this while the window opens, which takes longest.
        var icon = Task.Run(static () => Icons.Paint("app-icon", 256));
        _ = Task.Run(static () => JsonFormat.Prepare(FirstRecords));
        // The gallery shows all devices in a window of the same size.
        using var window = CreateWindow(show != null ? options.Size ?? new Vector2(1280, 960) : options.ScreenSize, options.ShouldRunInBackground);
        using (var drawn = icon.GetAwaiter().GetResult()) window.SetIcon(drawn);
        only.Listen(async link =>
        {
            if (!await window.Show()) return false;
            if (App.Running is { } running) running.MainThread.Post(() => running.Device.OpenLink(link));
            return true;
        });
        if (options.ShouldReportScreen) ScreenStateReporter.Start();
        // One device for all runs: it forgets the theme and the language of the start options when the player chooses others.
        var device = new DesktopDevice(window) { Arguments = arguments, LanguageOverride = options.Language, DarkOverride = options.IsDark };
        device.OpenLink(options.Link);
        // Only another way to play starts the game anew, and it replaces that of the start options.
        while (Run(window, device, options, show)) options = options with { Menu = "" };
    }

    /// <summary>Runs the program until it ends. Returns true when it should start again.</summary>
    private static bool Run(Window window, DesktopDevice device, Options options, Action? show)
    {
        using var app = new App(new AppOptions { DataFolder = options.DataFolder, Size = window.Size, Density = window.Density, Device = device });
        // Don't restore the window's last size when a size or device was requested, or for the gallery.
        if (show == null && options is { Size: null, RequestedDevice: null }) window.PersistPlace(app.Preferences);
        PlatformSettings.MenuForThisRun = options.Menu;
        DesktopModules.Install(
            PlatformSettings.Load(RemoteValues.All), new PlayerPanels(CountWonLevels, static () => DevicePrefsManager.IsCoinsMode, Errands.Run));
        FullScreenButtons.Install();
        GameServers.Start(ShippedSettings.Read<ServerAddresses>("servers"));
        app.Sound.OpenDevice();
        app.Routines.Run(StartBackgroundWork(options));
        ClickSound.PlayAction = () => PlaybackController.PlaySound("Click");
        if (show != null) show();
        else
        {
            ChosenDevice.Use(options.Device);
            TwinsightContext.Start(new GameSettings { PlayerDefaults = new GameGlobalSettings { DarkTheme = device.IsDark } });
#if GALLERY
            DeveloperPanel.Start();
#endif
        }
        var times = options.Frames is { } count ? new FrameTimes(count, StartTimes.StartPrinting(app)) : null;
        window.Run(app, times);
        if (times != null) Console.WriteLine(times);
#if !GALLERY
        if (app.Files.IsWipeRequested && options.IsStartedByPlayer) LinkRegistration.Unregister(options.DataFolder);
#endif
        if (app.Failure is { } failure) throw new IOException(failure);
        return app.IsRestarting;
    }

    // Start the sounds after the first picture, because reading all scores would delay it.
    private static IEnumerator<Wait> StartBackgroundWork(Options options)
    {
        yield return Wait.Frames(2);
        PlaybackController.AddSettings(GameSounds.Start().Settings);
#if !GALLERY
        // Wait until the menu has opened.
        yield return Wait.RealSeconds(2);
        App.Current.Workers.RunOnOwnThread("Warm-up", WarmUp);
        if (options.IsStartedByPlayer) App.Current.Workers.Run(() => LinkRegistration.Register(options.DataFolder));
#endif
    }

    // Prepares code and data types in advance, so that each screen opens faster on the first visit.
    private static void WarmUp()
    {
        JsonFormat.WarmUp([.. FirstRecords, .. LaterRecords]);
        AssetPackage.WarmUp(PackedRecords);
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (assembly.FullName!.StartsWith("Twinsight", StringComparison.Ordinal)) Component.WarmUp(assembly);
    }

    private static Window CreateWindow(Vector2 size, bool staysAwake)
    {
        try
        {
            return new Window("Twinsight", DesktopEntry.Id, size, Vector2.Min(size, new Vector2(640, 480))) { ShouldRunInBackground = staysAwake };
        }
        catch (PlatformNotSupportedException e)
        {
            throw new PlatformNotSupportedException(e.Message + ScreenlessHint);
        }
    }

    private static int CountWonLevels() => ProjectContext.IsProjectContext ? ProjectContext.Require<EventsCounter>().GetSingle(Counters.MainProgress) : 0;
}
