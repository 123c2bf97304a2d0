namespace Twinsight.Framework.UI.Animations;

/// <summary>The way that a window slides.</summary>
public enum QuorTransitionDirection { FromLeftToRight, FromRightToLeft, UpToDown, DownToUp }
