namespace Twinsight.Engine;

/// <summary>What kind of thing a device reported; a cancelled pointer is gone without having clicked, and a composed text is not typed yet.</summary>
public enum InputKind { Move, Down, Up, Cancel, Wheel, KeyDown, KeyUp, Text, Compose }
