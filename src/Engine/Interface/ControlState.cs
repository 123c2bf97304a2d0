namespace Twinsight.Engine;

/// <summary>The look of a control. If several states apply, the last one in this list is shown.</summary>
public enum ControlState { Normal, Selected, Hovered, Pressed, Disabled }
