namespace Twinsight.Framework.UI.Elements;

/// <summary>The small text beside a segment's title.</summary>
public sealed class SegmentedControlsV2Badge(Text text, Graphic background) : Component
{
    public void Configure(SegmentedControlsColorSetup colors) => (text.Color, background.Color) = (colors.BadgeTextColor, colors.BadgeColor);

    /// <summary>Null hides the badge; an empty text shows an empty one.</summary>
    /// <param name="animated">Whether it jumps up.</param>
    public void Setup(string? value, bool animated)
    {
        Node.Active = value != null;
        text.Content = value ?? "";
        App.Current.Tweens.Stop(Node);
        Node.Scale = Vector2.One;
        if (animated) Node.ScaleTo(1, SegmentedControlsV2.Motion.Seconds).From(Vector2.Zero).Ease(Easing.OutBack);
    }
}
