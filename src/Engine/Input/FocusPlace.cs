namespace Twinsight.Engine;

/// <summary>Remembers where the keyboard's focus was last in a part of the interface, whatever has taken it from there.</summary>
public sealed class FocusPlace : Component
{
    public Control? Last { get; set; }
}
