namespace Twinsight.Tests;

/// <summary>A new player's saved data, and the small services that read it.</summary>
public sealed class NewPlayer
{
    public NewPlayer()
    {
        Counter = new EventsCounter(Data);
        Version = new AppVersionHelper(Data, Counter);
        if (!GameMode.All.Any()) CreateModes();
    }

    public DevicePrefsService Data { get; } = new();

    public EventsCounter Counter { get; }

    public AppVersionHelper Version { get; }

    public SettingsManager Settings(GameGlobalSettings? shipped = null) => new(shipped ?? new GameGlobalSettings(), Data, Version);

    /// <summary>Registers all game modes without their services. A test that plays a mode creates it again with its services.</summary>
    private static void CreateModes()
    {
        ModeServices services = new(null!, null!, null!, null!, null!);
        _ = new TutorialGameModeStrategy(services, null!, null!);
        _ = new DefaultGameModeStrategy(services, null!, null!);
        _ = new RandomGameModeStrategy(services, null!);
        _ = new DailyChallengeGameModeStrategy(services, null!);
        _ = new LiveOpsGameModeStrategy(services, null!);
        _ = new TodaysGoalsGameModeStrategy(services, null!);
        _ = new PremiumGameModeStrategy(services, null!);
        _ = new ReplayGameModeStrategy(services, null!);
        _ = new PictavoGameMode();
    }

    public GameplaySettingsProvider Rules(GameplaySettings? shipped = null) => new(shipped ?? new GameplaySettings(), Data);
}
