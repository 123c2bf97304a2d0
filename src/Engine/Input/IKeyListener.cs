namespace Twinsight.Engine;

/// <summary>A control that handles all keys itself while it has the keyboard focus, such as a text field.</summary>
public interface IKeyListener
{
    /// <summary>The area of the screen where text is entered, for the popup of an input method; null when the control takes no text.</summary>
    Box? TextInputArea { get; }

    /// <summary>Called when a key is pressed, and again for each repetition while it is held down.</summary>
    /// <returns>Whether the control has handled the key; otherwise the key has its usual effect.</returns>
    bool OnKey(Key key, bool shift);

    void OnText(string text);

    /// <summary>Called when an input method changes its preview of the text; empty when the text was entered or cancelled.</summary>
    void OnCompose(string text) { }

    /// <summary>Called when the control gets or loses the keyboard focus.</summary>
    void OnKeyboardFocus(bool isHere) { }
}
