namespace Twinsight.Framework.UI.Elements;

/// <summary>One segment: its title once for each of its two states, and a badge when it has news.</summary>
/// <param name="createBadge">Makes the badge when it is first needed.</param>
public sealed class SegmentedControlsV2Item(Text selectedText, Text deselectedText, Button button, Func<SegmentedControlsV2Badge> createBadge) : Component
{
    private SegmentedControlsV2Badge? _badge;
    private SegmentedControlsColorSetup _colors = new();

    public void Init(SegmentedControlsSetupV2.SegmentedControlsSetupItemV2 setup, bool isOn, SegmentedControlsColorSetup colors, Action onClick)
    {
        _colors = colors;
        selectedText.Content = deselectedText.Content = setup.Title;
        (selectedText.Color, deselectedText.Color) = (colors.TextSelectedColor, colors.TextDeselectedColor);
        SetSelection(isOn, animated: false);
        _badge?.Configure(colors);
        SetBadge(setup.Badge, animated: false);
        button.Forget();
        button.Clicked += onClick;
    }

    public void SetSelection(bool isSelected, bool animated)
    {
        Fade(selectedText, isSelected ? _colors.TextSelectedColor.Alpha / 255f : 0, animated);
        Fade(deselectedText, isSelected ? 0 : _colors.TextDeselectedColor.Alpha / 255f, animated);
    }

    public void SetBadge(string? value, bool animated)
    {
        if (value == null && _badge == null) return;
        bool appears = value != null && _badge is not { Node.Active: true };
        if (_badge == null)
        {
            _badge = createBadge();
            _badge.Configure(_colors);
        }
        _badge.Setup(value, animated && appears);
    }

    internal static void Fade(Graphic graphic, float alpha, bool animated)
    {
        App.Current.Tweens.Stop(graphic);
        var (seconds, ease) = SegmentedControlsV2.Motion;
        if (animated) graphic.AlphaTo(alpha, seconds).Ease(ease);
        else graphic.Color = graphic.Color.WithAlpha((byte)(alpha * 255 + 0.5f));
    }
}
