namespace Twinsight.Game;

/// <summary>The picture-pieces game as a game mode, for ads and analytics. Its levels are not played through the other modes.</summary>
public sealed class PictavoGameMode() : GameMode(GameModeType.Pictavo, "pictavo")
{
    public override GameType Game => GameType.Pictavo;

    public override bool IsRegular => false;

    public override bool HasLives => false;
}
