namespace Twinsight.Framework.UI.Screens;

/// <summary>Gives the canvas on the same node the reference size of the device and of how the screen stands.</summary>
public sealed class CanvasScalerUtil : Component
{
    public static readonly Vector2 DefaultPhoneReferenceResolution = new(375, 667);

    // A phone's screens are drawn upright, and need their height in a window that is wider than high as well.
    public static readonly Vector2 DefaultPhoneLandscapeReferenceResolution = new(667, 667);

    public static readonly Vector2 DefaultTabletReferenceResolution = new(768, 1024);
    public static readonly Vector2 DefaultTabletLandscapeReferenceResolution = new(1024, 768);

    public void ApplyDefaultReferenceResolution()
    {
        if (Node.Get<Canvas>() is not { } canvas) return;
        canvas.Reference = (ScreenUtils.IsTablet, ScreenUtils.IsLandscape) switch
        {
            (true, true) => DefaultTabletLandscapeReferenceResolution,
            (true, false) => DefaultTabletReferenceResolution,
            (false, true) => DefaultPhoneLandscapeReferenceResolution,
            _ => DefaultPhoneReferenceResolution,
        };
    }

    protected override void OnCreate() => ApplyDefaultReferenceResolution();
}
