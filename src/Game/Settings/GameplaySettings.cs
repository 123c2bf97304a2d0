namespace Twinsight.Game;

/// <summary>The rules of a level that the game's servers can't change, and two defaults.</summary>
public sealed record GameplaySettings
{
    /// <summary>The seconds added by a second chance in a level with a timer.</summary>
    public const int SecondChanceSeconds = 60;

    /// <summary>The timer gives its first warning when this fraction of the time is left.</summary>
    public float TimeAlertFirst { get; init; } = 0.5f;

    /// <summary>The timer gives its second warning when this fraction of the time is left.</summary>
    public float TimeAlertSecond { get; init; } = 0.25f;

    /// <summary>A hint for the last difference adds <see cref="HintBonusSeconds"/> when this many seconds or fewer are left.</summary>
    public int TimeToGetBonus { get; init; } = 30;

    public int HintBonusSeconds { get; init; } = 30;

    /// <summary>The seconds lost for a wrong tap.</summary>
    public int Mulct { get; init; } = 30;

    /// <summary>The number of differences to find, if neither the catalogue nor the servers set one.</summary>
    public int ObjToFind { get; init; } = 10;

    /// <summary>The number of levels in each stage, unless the servers set it; the last number applies to all further stages too.</summary>
    public IReadOnlyList<int> LevelStages { get; init; } = [5, 8, 10];
}
