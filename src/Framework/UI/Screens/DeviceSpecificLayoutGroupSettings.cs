/*
 * Copies spacing, padding and the size flags chosen for the present device onto a chain, which
 * doesn't follow later turns by itself.
 */
namespace Twinsight.Framework.UI.Screens;

/// <summary>The layout of a row or column for each device.</summary>
public sealed class DeviceSpecificLayoutGroupSettings(LayoutGroupSettings phone, LayoutGroupSettings tabletPortrait, LayoutGroupSettings tabletLandscape)
    : DeviceSpecificValue<LayoutGroupSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(Chain group)
    {
        // One read keeps the fields consistent, as Value asks for device and orientation each
        // time.
        var settings = Value;
        group.Spacing = settings.Spacing;
        group.Padding = settings.Padding;
        group.ControlWidth = settings.ChildControlWidth;
        group.ControlHeight = settings.ChildControlHeight;
        group.ExpandWidth = settings.ChildForceExpandWidth;
        group.ExpandHeight = settings.ChildForceExpandHeight;
    }
}
