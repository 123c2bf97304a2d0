namespace Twinsight.Game;

/// <summary>How the game is set until the player chooses.</summary>
public sealed record GameGlobalSettings
{
    public bool Sound { get; init; } = true;

    public bool Music { get; init; } = true;

    public bool Vibration { get; init; } = true;

    public bool DarkTheme { get; init; }
}
