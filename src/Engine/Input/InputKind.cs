namespace Twinsight.Engine;

/// <summary>The type of an input event. Cancel ends a touch without a click; Compose is the preview of an input method.</summary>
public enum InputKind { Move, Down, Up, Cancel, Wheel, KeyDown, KeyUp, Text, Compose }
