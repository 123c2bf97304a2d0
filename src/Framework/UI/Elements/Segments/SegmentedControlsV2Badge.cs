using Twinsight.Engine;

namespace Twinsight.Framework.UI.Elements;

/// <summary>The small text beside a segment's title.</summary>
public sealed class SegmentedControlsV2Badge(Text text, Graphic background) : Component
{
    public void Configure(SegmentedControlsColorSetup colors) => (text.Color, background.Color) = (colors.BadgeTextColor, colors.BadgeColor);

    /// <summary>Null hides the badge; an empty text shows an empty one.</summary>
    public void Setup(string? value)
    {
        Node.Active = value != null;
        text.Content = value ?? "";
    }
}
