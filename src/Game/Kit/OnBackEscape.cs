namespace Twinsight.Game;

/// <summary>Hears the back key for the windows of a scene.</summary>
public sealed class OnBackEscape : BackKeyListener
{
    private readonly WindowsManager _windows = ProjectContext.Require<WindowsManager>();

    /// <summary>Set by whoever has done something for the key that went down just now, so that it is not heard twice.</summary>
    public static bool SkipFrame { get; set; }

    protected override WindowsManager Manager => _windows;

    protected override void OnUpdate()
    {
        // While the player can do nothing, the key does nothing either.
        if (App.Current.Input.Enabled && !SkipFrame && TakeBackKey()) _windows.GoBack();
        SkipFrame = false;
    }
}
