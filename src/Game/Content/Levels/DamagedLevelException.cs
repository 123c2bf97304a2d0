namespace Twinsight.Game;

/// <summary>A level is there, but its file can't be read. The file is deleted for it, so nothing else may throw it.</summary>
public sealed class DamagedLevelException(string message, Exception? inner = null) : Exception(message, inner);
