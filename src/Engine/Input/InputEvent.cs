namespace Twinsight.Engine;

/// <summary>One event from an input device. The window or a test adds events; the next frame handles them.</summary>
/// <param name="Pointer">The number of the pointer: 0 is the left mouse button or the first finger, 1 the second finger, and so on.</param>
/// <param name="Position">The position in pixels of the screen, y upwards.</param>
/// <param name="Wheel">The notches that the wheel was turned; right and up are positive.</param>
/// <param name="IsFinger">Whether the event comes from a finger, not from the mouse.</param>
/// <param name="Text">The text that was entered, or the current preview of an input method.</param>
public readonly record struct InputEvent(
    InputKind Kind, int Pointer = 0, Vector2 Position = default, Vector2 Wheel = default, Key Key = Key.None, bool Shift = false, bool IsFinger = false,
    string Text = "");
