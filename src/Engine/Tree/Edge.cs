namespace Twinsight.Engine;

/// <summary>One side of a rectangle.</summary>
public enum Edge { Left, Right, Top, Bottom }
