namespace Twinsight.Game;

/// <summary>The arguments for opening the screen of a level.</summary>
/// <param name="Game">Handles the player's actions on the screen.</param>
/// <param name="SaveProgressMode">Whether the differences found are restored when the player returns to the level.</param>
public sealed record GameWindowSettings(GameController Game, Level Level, GameModeType Mode, int ObjToFind, bool SaveProgressMode);
