namespace Twinsight.Game;

/// <summary>When players are asked for a rating. Each value can be changed by a remote parameter.</summary>
public sealed record RateUsConfig
{
    public bool IsEnabled { get; init; } = true;

    /// <summary>After how many won levels the player is asked, lowest first.</summary>
    public IReadOnlyList<int> Impressions { get; init; } = [12];

    /// <summary>After those: how many levels are won between two questions.</summary>
    public int Interval { get; init; } = 100;

    /// <summary>How many levels before the last one are looked at for <see cref="PrevLevelError"/>.</summary>
    public int PrevLevelCounted { get; init; } = 2;

    /// <summary>How often the level just won may have been lost before; below 0 that doesn't matter.</summary>
    public int ActualLevelError { get; init; }

    /// <summary>The same for the levels before it, taken together.</summary>
    public int PrevLevelError { get; init; } = 1;

    /// <summary>Quiet days after a question; with 0 there are none.</summary>
    public int DaysAfterRate { get; init; } = 30;

    /// <summary>Quiet days after the program has crashed; with 0 there are none.</summary>
    public int DaysAfterCrash { get; init; } = 3;

    /// <summary>Quiet days after the program did not answer; with 0 there are none.</summary>
    public int DaysAfterAnr { get; init; } = 3;

    /// <summary>Whether the game asks by itself, and not the device.</summary>
    public bool CustomUiForAndroid { get; init; } = true;
}
