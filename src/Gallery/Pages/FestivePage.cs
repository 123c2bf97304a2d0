/*
 * Puts the background, the rays, the confetti and the won-level texts on one still page without
 * steps.
 */
namespace Twinsight.Gallery;

/// <summary>The game's wordmark, and the effects that celebrate a won level.</summary>
internal static class FestivePage
{
    [GalleryPage("festive", IsScreen = false)]
    public static void Build(Node page)
    {
        page.Add(new ScreenBackground());
        Rays.Put(page);
        Confetti.Put(page);
        Wordmark.Put(page, Measures.Of(92, phone: 56)).AtMiddle(40);
        Pictures.Icon(page, "token-gold", 160);
        // The headline and the button are placed by shares of the page height, so they move with
        // it, while the wordmark keeps its offset of 40.
        Labels.Display(page, "level_won").AsHeadline(ButtonColors.Coral).AtMiddle(page.Height * 0.66f);
        Buttons.Primary(page, "level_next", "chevron-right", ButtonSize.Large).AtMiddle(page.Height * 0.8f, 300);
    }
}
