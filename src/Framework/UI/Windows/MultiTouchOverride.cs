namespace Twinsight.Framework.UI.Windows;

/// <summary>Switches multi-touch on or off while a window receives input, and restores the previous setting afterwards.</summary>
internal struct MultiTouchOverride
{
    private bool _wasMultiTouch;

    public void Apply(QuorUiMultiTouch wanted)
    {
        var input = App.Current.Input;
        _wasMultiTouch = input.IsMultiTouchEnabled;
        if (wanted != QuorUiMultiTouch.Ignore) input.IsMultiTouchEnabled = wanted == QuorUiMultiTouch.Enabled;
    }

    public readonly void End(QuorUiMultiTouch wanted)
    {
        if (wanted != QuorUiMultiTouch.Ignore) App.Current.Input.IsMultiTouchEnabled = _wasMultiTouch;
    }
}
