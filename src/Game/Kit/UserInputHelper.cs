namespace Twinsight.Game;

/// <summary>Disables all pointer and key input while an animation or a tutorial step runs.</summary>
public sealed class UserInputHelper : Component
{
    private bool _isLocked;

    public void EnableUserActions(bool isEnabled)
    {
        _isLocked = !isEnabled;
        App.Current.Input.Enabled = isEnabled;
    }

    // Enable input again if this component is destroyed while input is disabled.
    protected override void OnDestroy()
    {
        if (_isLocked) App.Current.Input.Enabled = true;
    }
}
