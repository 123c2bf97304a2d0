namespace Twinsight.Engine;

/// <summary>How a node with a fixed aspect ratio gets its size: one side from the other, or both from its parent.</summary>
public enum AspectMode { HeightFromWidth, WidthFromHeight, InsideParent, CoverParent }
