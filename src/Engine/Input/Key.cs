namespace Twinsight.Engine;

/// <summary>The keys that the program knows.</summary>
public enum Key { None, Escape, Tab, Enter, Space, Left, Right, Up, Down, Home, End, PageUp, PageDown, Plus, Minus }
