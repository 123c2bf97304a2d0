/*
 * Lays out the kit's buttons just to be looked at, as no click handler is attached. Each size gets
 * a row with four kinds of button, and below follow a text button, a play button and two disabled
 * ones.
 */
using Twinsight.Engine;
using Twinsight.Framework.UI.Elements;
using Twinsight.Framework.UI.Kit;
using Twinsight.Framework.UI.Look;

namespace Twinsight.Desktop.Gallery.Pages;

/// <summary>The game's buttons in all sizes.</summary>
internal static class ButtonsPage
{
    public static void Build(Node page)
    {
        page.Add(new Ground());
        ButtonSize[] sizes = [ButtonSize.Small, ButtonSize.Normal, ButtonSize.Large];
        float top = 40;
        foreach (var size in sizes)
        {
            Buttons.Primary(page, Words.Plain("Play"), "play", size).At(40, top);
            Buttons.Secondary(page, Words.Plain("Menu"), "home", size).At(220, top);
            Buttons.Coin(page, Words.Plain("Buy"), 90, size).At(420, top);
            Buttons.Video(page, Words.Plain("+1 life"), size).At(640, top);
            // Rows differ in height, so the next one starts 24 below this size. After the loop,
            // `top` is where the remaining buttons begin.
            top += size.Height + 24;
        }
        Buttons.Text(page, Words.Plain("Give up")).At(40, top);
        Buttons.Primary(page, Words.Plain("Level 12"), "play", ButtonSize.Play).AtMiddle(top, 340);
        Buttons.Coin(page, Words.Plain("Buy"), 90).At(40, top + 120, 184).Interactable = false;
        Buttons.Secondary(page, Words.Plain("Menu"), "home").At(240, top + 120, 184).Interactable = false;
    }
}
