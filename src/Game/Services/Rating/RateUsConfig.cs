namespace Twinsight.Game;

/// <summary>The rules for when to ask the player for a rating, as the servers have set them.</summary>
public sealed record RateUsConfig
{
    public bool IsEnabled { get; init; }

    /// <summary>The numbers of won levels after which the player is asked, in ascending order.</summary>
    public IReadOnlyList<int> Impressions { get; init; } = [];

    /// <summary>How many levels the player wins between two requests after the last entry of <see cref="Impressions"/>.</summary>
    public int Interval { get; init; }

    /// <summary>How many earlier levels count for <see cref="PrevLevelError"/>.</summary>
    public int PrevLevelCounted { get; init; }

    /// <summary>How often the player may have lost the level that was just won; below 0 for no limit.</summary>
    public int ActualLevelError { get; init; }

    /// <summary>How often the player may have lost the earlier levels in total; below 0 for no limit.</summary>
    public int PrevLevelError { get; init; }

    /// <summary>The days without a request after the last one; 0 for no pause.</summary>
    public int DaysAfterRate { get; init; }

    /// <summary>The days without a request after a crash of the program; 0 for no pause.</summary>
    public int DaysAfterCrash { get; init; }

    /// <summary>The days without a request after the program has stopped responding; 0 for no pause.</summary>
    public int DaysAfterAnr { get; init; }

    /// <summary>Whether to show the game's own rating popup instead of the device's.</summary>
    public bool CustomUiForAndroid { get; init; }
}
