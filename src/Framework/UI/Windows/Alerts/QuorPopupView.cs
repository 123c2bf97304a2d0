/*
 * Fills an alert with texts, fits its width and ties the picture behind it to showing and hiding.
 * The controller calls SetTexts before the show begins.
 */
namespace Twinsight.Framework.UI.Windows;

/// <summary>What a player sees of an alert.</summary>
public sealed class QuorPopupView(PopupBody popup, BlurredScreen behind) : AbstractWindowView
{
    private const float Margin = 16;

    public required SimpleButton Button1 { get; init; }

    public required SimpleButton Button2 { get; init; }

    public void SetTexts(QuorPopupData data)
    {
        popup.Title?.Say(data.TitleKey);
        popup.Text?.Say(data.TextKey);
        SetText(Button1, data.Button1Data);
        SetText(Button2, data.Button2Data);
    }

    /// <summary>
    /// At a width of 340 the margins leave 340 - 2 * 16 = 308, which is less than either limit and
    /// wins.
    /// </summary>
    protected override void OnResize() => popup.Node.Width = Math.Min(Measures.Of(400, phone: 327), Node.Width - 2 * Margin);

    protected override void ShowLogic(Action? onComplete)
    {
        behind.Take();
        base.ShowLogic(onComplete);
    }

    protected override void HideLogic(Action? onComplete)
    {
        behind.Forget();
        base.HideLogic(onComplete);
    }

    protected override void OnUnsubscribe()
    {
        Button1.UnsubscribeAll();
        Button2.UnsubscribeAll();
    }

    private static void SetText(SimpleButton button, QuorPopupButtonData? data)
    {
        // Set both ways, so a second button hidden by one alert returns with the next that has
        // one.
        button.Node.Active = data != null;
        if (data != null) button.Node.GetBelow<Text>()?.Say(data.ButtonTextKey);
    }
}
