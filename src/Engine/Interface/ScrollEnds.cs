namespace Twinsight.Engine;

/// <summary>What happens at the ends of a scroll area: the content gives way and springs back, or stops dead.</summary>
public enum ScrollEnds { Elastic, Clamped }
