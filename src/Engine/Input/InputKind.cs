namespace Twinsight.Engine;

/// <summary>What kind of thing a device reported.</summary>
public enum InputKind { Move, Down, Up, Cancel, Wheel, KeyDown, KeyUp }
