/*
 * Overwrites a node's anchors, pivot, extra size and offset with the values for the present
 * device, so changes made to these elsewhere are lost at the next Apply.
 */
namespace Twinsight.Framework.UI.Screens;

/// <summary>The place and size of a node on each device.</summary>
public sealed class DeviceSpecificRectNode(RectNodeSettings phone, RectNodeSettings tabletPortrait, RectNodeSettings tabletLandscape)
    : DeviceSpecificValue<RectNodeSettings>(phone, tabletPortrait, tabletLandscape)
{
    public void Apply(Node rect)
    {
        var settings = Value;
        rect.AnchorMin = settings.AnchorMin;
        rect.AnchorMax = settings.AnchorMax;
        rect.Pivot = settings.Pivot;
        rect.Extra = settings.SizeDelta;
        rect.Offset = settings.AnchoredPosition;
    }
}
