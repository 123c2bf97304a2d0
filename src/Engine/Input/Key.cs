namespace Twinsight.Engine;

/// <summary>The keys that the program knows, and what the system's own shortcuts ask a text field for.</summary>
public enum Key
{
    None, Escape, Tab, Enter, Space, Left, Right, Up, Down, Home, End, PageUp, PageDown, Plus, Minus, F12,
    Backspace, Delete, WordLeft, WordRight, SelectAll, Cut, Copy, Paste,
}
