namespace Twinsight.Framework.Platform;

/// <summary>What an ad is doing; the names are those of the device's messages.</summary>
public enum AdState
{
    /// <summary>There was none to show.</summary>
    noads,
    showing,
    shown,
    cached,
    clicked,
    /// <summary>Watched to its end, which is what a reward is given for.</summary>
    completed,
    closed,
    idle,
}
