namespace Twinsight.Engine;

/// <summary>What kind of thing a device reported; a cancelled pointer is gone without having clicked.</summary>
public enum InputKind { Move, Down, Up, Cancel, Wheel, KeyDown, KeyUp }
