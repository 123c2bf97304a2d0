namespace Twinsight.Framework.UI.Animations;

/// <summary>Where swiped windows come from.</summary>
internal static class SwipeWays
{
    /// <summary>Where a window that is swiped in comes from; one that is swiped out goes to the opposite side.</summary>
    public static Vector2 Start(this ESwipeAnimationType type, Vector2 size) => type switch
    {
        ESwipeAnimationType.FromLeftToRight => new Vector2(-size.X, 0),
        ESwipeAnimationType.FromRightToLeft => new Vector2(size.X, 0),
        ESwipeAnimationType.Down => new Vector2(0, -size.Y),
        ESwipeAnimationType.DownUp => new Vector2(0, size.Y),
        _ => Vector2.Zero,
    };
}
