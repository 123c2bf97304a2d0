namespace Twinsight.Engine;

/// <summary>One thing that a device reported: the window's loop or a test pushes these, the next frame handles them.</summary>
/// <param name="Pointer">0 is the mouse's left button or the first finger, 1 the second finger, and so on.</param>
/// <param name="Position">In pixels of the screen, y upwards.</param>
/// <param name="Wheel">Notches turned, right and up being positive.</param>
/// <param name="IsFinger">Whether it was a finger, not the mouse.</param>
/// <param name="Text">The letters that were typed, or that an input method shows meanwhile.</param>
public readonly record struct InputEvent(
    InputKind Kind, int Pointer = 0, Vector2 Position = default, Vector2 Wheel = default, Key Key = Key.None, bool Shift = false, bool IsFinger = false,
    string Text = "");
