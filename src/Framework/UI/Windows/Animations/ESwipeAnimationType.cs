namespace Twinsight.Framework.UI.Animations;

/// <summary>The way that a window is swiped. Down comes from below, DownUp from above.</summary>
public enum ESwipeAnimationType { FromLeftToRight, FromRightToLeft, Down, DownUp }
