namespace Twinsight.Framework.Sound;

/// <summary>Effects and music are silenced apart.</summary>
public enum AudioCategory : byte { Sound, Music }
