namespace Twinsight.Engine;

/// <summary>How a control looks at the moment; later ones win over earlier ones.</summary>
public enum ControlState { Normal, Selected, Hovered, Pressed, Disabled }
