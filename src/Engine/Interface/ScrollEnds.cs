namespace Twinsight.Engine;

/// <summary>The behaviour at the ends of a scroll area: Elastic springs back, Clamped stops at once.</summary>
public enum ScrollEnds { Elastic, Clamped }
