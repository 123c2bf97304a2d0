namespace Twinsight.Game;

/// <summary>Holds the level that the player is replaying.</summary>
public sealed class ReplayProgressManager(DefaultProgressManager defaultProgressManager)
{
    public Level? Actual { get; private set; }

    public void SetCurrentLevel(Level? level) => Actual = level;

    public void Reset() => Actual = null;

    public void SetProgress(Level level) => defaultProgressManager.SetProgress(level);
}
