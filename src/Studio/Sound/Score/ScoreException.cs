namespace Twinsight.Studio.Sound.Score;

/// <summary>Says what in a score file cannot be read, and where.</summary>
public sealed class ScoreException(string message) : Exception(message);
