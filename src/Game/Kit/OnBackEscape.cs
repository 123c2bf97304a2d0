namespace Twinsight.Game;

/// <summary>Handles the back key for the windows of a scene.</summary>
public sealed class OnBackEscape : BackKeyListener
{
    private readonly WindowsManager _windows = ProjectContext.Require<WindowsManager>();

    /// <summary>Set to true when the key press of this frame has already been handled elsewhere.</summary>
    public static bool SkipFrame { get; set; }

    protected override WindowsManager Manager => _windows;

    protected override void OnUpdate()
    {
        // Ignore the key while input is disabled.
        if (App.Current.Input.Enabled && !SkipFrame && TakeBackKey()) _windows.GoBack();
        SkipFrame = false;
    }
}
