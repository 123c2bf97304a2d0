namespace Twinsight.Game;

/// <summary>Effects and music are silenced apart.</summary>
public enum AudioCategory : byte { Sound, Music }
