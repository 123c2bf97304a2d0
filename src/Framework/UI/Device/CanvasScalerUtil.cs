namespace Twinsight.Framework.UI.Screens;

/// <summary>Sets the reference size of the canvas on the same node, depending on the device and its orientation.</summary>
public sealed class CanvasScalerUtil : Component
{
    public static readonly Vector2 DefaultPhoneReferenceResolution = new(375, 667);

    // Phone screens are designed for portrait and need the same height in a landscape window.
    public static readonly Vector2 DefaultPhoneLandscapeReferenceResolution = new(667, 667);

    public static readonly Vector2 DefaultTabletReferenceResolution = new(768, 1024);
    public static readonly Vector2 DefaultTabletLandscapeReferenceResolution = new(1024, 768);

    public void ApplyDefaultReferenceResolution()
    {
        if (Node.Get<Canvas>() is not { } canvas) return;
        canvas.ReferenceSize = (ScreenUtils.IsTablet, ScreenUtils.IsLandscape) switch
        {
            (true, true) => DefaultTabletLandscapeReferenceResolution,
            (true, false) => DefaultTabletReferenceResolution,
            (false, true) => DefaultPhoneLandscapeReferenceResolution,
            _ => DefaultPhoneReferenceResolution,
        };
    }

    protected override void OnCreate() => ApplyDefaultReferenceResolution();
}
