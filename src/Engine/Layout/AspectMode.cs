namespace Twinsight.Engine;

/// <summary>Which side of a node follows from the other, or how it sits in its parent.</summary>
public enum AspectMode { HeightFromWidth, WidthFromHeight, InsideParent, CoverParent }
