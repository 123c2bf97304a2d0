namespace Twinsight.Game;

/// <summary>The picture pieces: a game of its own, of which ads and statistics want to know the same as of the other modes.</summary>
public sealed class PictavoGameMode() : GameMode(GameModeType.Pictavo, "pictavo")
{
    public override Counters OpenCounter => Counters.PictavoLevelOpenCount;

    public override Counters CompleteCounter => Counters.PictavoLevelCompleteCount;

    public override bool IsRegular => false;

    public override bool HasLives => false;
}
