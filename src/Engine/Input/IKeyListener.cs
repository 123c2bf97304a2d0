namespace Twinsight.Engine;

/// <summary>A control that hears of every key before anybody else while the keyboard is on it, and of what is typed.</summary>
public interface IKeyListener
{
    /// <summary>Where on the screen it is written, so that an input method can show its words there; null while it takes no letters.</summary>
    Box? WritingPlace { get; }

    /// <summary>A key went down, or is held so long that it counts again.</summary>
    /// <returns>Whether it has a use for the key; else that does what it does everywhere.</returns>
    bool OnKey(Key key, bool shift);

    void OnText(string text);

    /// <summary>An input method shows what it would write; empty when that is typed or given up.</summary>
    void OnCompose(string text) { }

    /// <summary>The keyboard came here, or went elsewhere.</summary>
    void OnKeyboard(bool isHere) { }
}
