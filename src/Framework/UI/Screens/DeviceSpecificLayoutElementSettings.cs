/*
 * Copies the sizes and priority chosen for the present device onto a layout item;
 * DeviceSpecificLayoutElementComponent calls it at creation and after a turn.
 */
namespace Twinsight.Framework.UI.Screens;

/// <summary>The room that an element wants on each device.</summary>
public sealed class DeviceSpecificLayoutElementSettings(LayoutElementSettings phone, LayoutElementSettings tabletPortrait, LayoutElementSettings tabletLandscape)
    : DeviceSpecificValue<LayoutElementSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(LayoutItem element)
    {
        var settings = Value;
        // The sizes are copied unconditionally, so a -1 also replaces a size that the item had
        // before.
        element.MinWidth = settings.MinWidth;
        element.PreferredWidth = settings.PreferredWidth;
        element.FlexibleWidth = settings.FlexibleWidth;
        element.MinHeight = settings.MinHeight;
        element.PreferredHeight = settings.PreferredHeight;
        element.FlexibleHeight = settings.FlexibleHeight;
        element.Priority = settings.LayoutPriority;
    }
}
