namespace Twinsight.Engine;

/// <summary>The keys that the program handles, including editing commands of the operating system for text fields.</summary>
public enum Key
{
    None, Escape, Tab, Enter, Space, Left, Right, Up, Down, Home, End, PageUp, PageDown, Plus, Minus, F12,
    Backspace, Delete, WordLeft, WordRight, SelectAll, Cut, Copy, Paste,
}
