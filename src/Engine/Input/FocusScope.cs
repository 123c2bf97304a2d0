namespace Twinsight.Engine;

/// <summary>
/// A part of the interface, such as a window, that keeps the keyboard focus to itself while it is in front. It remembers which control had the
/// focus, so windows that open and close need no code for it.
/// </summary>
public abstract class FocusScope : Component
{
    private bool _canTakeFocus;

    /// <summary>The control that last had the focus; null for none.</summary>
    public Control? Last { get; set; }

    /// <summary>Whether the focus can enter now. False while a window moves on or off the screen.</summary>
    public bool CanTakeFocus
    {
        get => _canTakeFocus;
        protected set
        {
            _canTakeFocus = value;
            App.Current.Input.Focus.InvalidateScope();
        }
    }
}
