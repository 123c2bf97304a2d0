namespace Twinsight.Game;

/// <summary>Whether a level can be played.</summary>
public enum LevelState
{
    /// <summary>It lies on the disk.</summary>
    Available,
    /// <summary>It is on its way.</summary>
    Download,
    /// <summary>Neither of them.</summary>
    Null,
}
