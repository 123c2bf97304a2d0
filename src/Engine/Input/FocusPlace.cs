namespace Twinsight.Engine;

/// <summary>
/// A part of the interface that has the keyboard to itself as long as it lies in front, such as a window. It remembers where the keyboard
/// was, and needs no word from what opens or closes over it.
/// </summary>
public abstract class FocusPlace : Component
{
    private bool _takesKeys;

    /// <summary>Where the keyboard was last; null for its beginning.</summary>
    public Control? Last { get; set; }

    /// <summary>Whether the keyboard can come: not while it is on its way on or off the screen.</summary>
    public bool TakesKeys
    {
        get => _takesKeys;
        protected set
        {
            _takesKeys = value;
            App.Current.Input.Focus.LookAround();
        }
    }
}
