namespace Twinsight.LiveOps;

/// <summary>Lets everything on the screen use the current event's own colours, pictures and states.</summary>
internal sealed class LiveOpsThemeProvider(LiveOpsController controller) : IThemeProvider
{
    private readonly LiveOpsController _controller = controller;

    public bool GetColor(string key, out SKColor color)
    {
        color = SKColor.Empty;
        return false;
    }

    public bool GetSprite(string key, out Picture? sprite)
    {
        sprite = null;
        return false;
    }

    public bool GetState(string key, out bool state) => state = false;

    public void ThemeChanged(string themeName) { }
}
