namespace Twinsight.Game;

/// <summary>What the screen of a level is opened with.</summary>
/// <param name="Game">Hears what the player does there.</param>
/// <param name="SaveProgressMode">Whether what was found is there the next time.</param>
public sealed record GameWindowSettings(GameController Game, Level Level, GameModeType Mode, int ObjToFind, bool SaveProgressMode);
