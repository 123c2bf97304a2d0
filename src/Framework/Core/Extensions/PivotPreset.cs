namespace Twinsight;

/// <summary>Where in its own rectangle a node has its pivot.</summary>
public enum PivotPreset
{
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottomCenter, BottomRight,
}
