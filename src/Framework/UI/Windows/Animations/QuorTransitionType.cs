namespace Twinsight.Framework.UI.Animations;

/// <summary>Whether a transition leads to a new window or back to an earlier one.</summary>
public enum QuorTransitionType { Forward, Back }
