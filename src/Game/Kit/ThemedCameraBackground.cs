namespace Twinsight.Game;

/// <summary>Gives the camera on its node a background for each theme.</summary>
public sealed class ThemedCameraBackground(SKColor light, SKColor dark) : AbstractThemeComponent
{
    public override void OnThemeChanged(Theme theme)
    {
        if (Node.Get<Camera>() is not { } camera) return;
        camera.Background = theme switch
        {
            Theme.Light => light,
            Theme.Dark => dark,
            _ => throw new ArgumentOutOfRangeException(nameof(theme), theme, "A camera has no background for this theme."),
        };
    }
}
