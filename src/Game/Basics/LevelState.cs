namespace Twinsight.Game;

/// <summary>Whether a level can be played now.</summary>
public enum LevelState
{
    /// <summary>The level is on the disk.</summary>
    Available,
    /// <summary>The level is being downloaded.</summary>
    Download,
    /// <summary>The level is neither on the disk nor being downloaded.</summary>
    Null,
}
