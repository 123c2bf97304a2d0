namespace Twinsight.Game;

/// <summary>How a level was left: what was found in it, and what remained of lives, time or combo.</summary>
public sealed class LevelProgress
{
    public int Lives { get; set; }

    public int Timer { get; set; }

    public int ComboPoints { get; set; }

    public int ComboMultiplier { get; set; }

    public int ObjToFind { get; set; } = 1;

    /// <summary>The names of the level's differences, and whether they are found.</summary>
    public Dictionary<string, bool> Objects { get; set; } = [];

    public DateTime ExpirationDate { get; set; }
}
