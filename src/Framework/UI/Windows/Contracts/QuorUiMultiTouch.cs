namespace Twinsight.Framework.UI.Windows;

/// <summary>What a window does about several fingers while it takes input.</summary>
public enum QuorUiMultiTouch { Ignore, Enabled, Disabled }
