namespace Twinsight.Game;

/// <summary>Lets the player do nothing while something runs by itself: neither pointers nor keys reach the scene then.</summary>
public sealed class UserInputHelper : Component
{
    private bool _isLocked;

    public void EnableUserActions(bool isEnabled)
    {
        _isLocked = !isEnabled;
        App.Current.Input.Enabled = isEnabled;
    }

    // What locked the player out may not live to let him in again.
    protected override void OnDestroy()
    {
        if (_isLocked) App.Current.Input.Enabled = true;
    }
}
