namespace Twinsight.Game;

/// <summary>The picture pieces: a game of its own, of which ads and statistics want to know the same as of the other modes.</summary>
public sealed class PictavoGameMode() : GameMode(GameModeType.Pictavo, "pictavo")
{
    public override GameType Game => GameType.Pictavo;

    public override bool IsRegular => false;

    public override bool HasLives => false;
}
