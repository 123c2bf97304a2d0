/*
 * Shows whether a segment is selected by fading between two texts, one for each state. Init fills
 * both and starts deselected, so selection must be set after it.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>One segment with a counter.</summary>
/// <param name="counter">Shown with the text in it while the number is not 0.</param>
public sealed class SegmentedControlsItem(Text selectedText, Text deselectedText, Button button, Node counter, Text counterText) : Component
{
    /// <summary>
    /// Read before Init fades a text to 0, so that each text returns to its own strength: alpha 128
    /// gives about 0.5, not 1.
    /// </summary>
    private readonly float _selectionAlpha = selectedText.Color.Alpha / 255f, _deselectionAlpha = deselectedText.Color.Alpha / 255f;

    public void Init(SegmentedControlsItemSetup setup)
    {
        selectedText.Content = deselectedText.Content = setup.Text;
        SetCounter(setup.CounterValue);
        SetSelection(false, animated: false);
        button.Clicked += setup.OnClick;
    }

    public void SetCounter(int count)
    {
        counter.Active = count != 0;
        var localization = LocalizationController.Instance;
        // Written even for 0, when the counter is hidden.
        counterText.Content = localization?.IsArabic() == true ? ArabicText.Shape($"{count}", localization.UseHindu) : $"{count}";
    }

    public void SetSelection(bool isSelected, bool animated)
    {
        SegmentedControlsV2Item.Fade(selectedText, isSelected ? _selectionAlpha : 0, animated);
        SegmentedControlsV2Item.Fade(deselectedText, isSelected ? 0 : _deselectionAlpha, animated);
    }
}
