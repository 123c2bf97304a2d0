namespace Twinsight.Game;

/// <summary>Thrown when a level's file exists but can't be read. The handler deletes the file, so don't throw this for other errors.</summary>
public sealed class DamagedLevelException(string message, Exception? inner = null) : Exception(message, inner);
