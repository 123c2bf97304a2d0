namespace Twinsight.Tests;

/// <summary>What is saved of a player, and the small services that read it.</summary>
public sealed class NewPlayer
{
    public NewPlayer()
    {
        Counter = new EventsCounter(Data);
        Version = new AppVersionHelper(Data, Counter);
    }

    public DevicePrefsService Data { get; } = new();

    public EventsCounter Counter { get; }

    public AppVersionHelper Version { get; }

    public SettingsManager Settings(GameGlobalSettings? shipped = null) => new(shipped ?? new GameGlobalSettings(), Data, Version);

    public GameplaySettingsProvider Rules(GameplaySettings? shipped = null) => new(shipped ?? new GameplaySettings(), Data);
}
