namespace Twinsight.Framework.Platform;

/// <summary>What our own ads are for: things that nobody has to buy.</summary>
internal sealed record HouseAd(string Icon, ButtonColors Colors, string Title, string Text)
{
    private static readonly HouseAd[] All =
    [
        new("sun", ButtonColors.Honey, PanelTexts.AirTitle, PanelTexts.AirText),
        new("moon", ButtonColors.Violet, PanelTexts.SleepTitle, PanelTexts.SleepText),
        new("music", ButtonColors.Teal, PanelTexts.WhistleTitle, PanelTexts.WhistleText),
    ];

    public static HouseAd Any => All[App.Current.Random.Next(All.Length)];
}
