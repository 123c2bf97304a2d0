/*
 * Defines a popup with three pages of an icon and a line of text, to be opened through a windows
 * manager with the shared Settings. Build makes the frame and its buttons, while each page's
 * content comes from a template in Settings.
 */
namespace Twinsight.Gallery;

/// <summary>A popup with three pages.</summary>
internal sealed class DemoPages(SlidedPopUpParts parts) : SlidedPopUpVc<PagesSettings>(parts)
{
    /// <summary>
    /// The templates hold functions and not nodes, so the same settings can be used for several
    /// openings.
    /// </summary>
    public static readonly PagesSettings Settings = new(new SlidedPages
    {
        Pages = [Page(1, "search", "tutorial_same"), Page(2, "star-on", "tutorial_tap"), Page(3, "cup-01", "tutorial_cup")],
    });

    public override string ScreenId => "DemoPages";

    public static DemoPages Build(Node window) =>
        new(SlidedPopUpParts.Put(window, new(Measures.Of(344, phone: 270), 190), "common_next", "tutorial_start"));

    /// <summary>
    /// Left empty, so moving between pages reports nothing.
    /// </summary>
    protected override void SendOnBoardingStep(int stepNumber, int fromPage) { }

    private static SlidedPages.TutorialPage Page(int id, string icon, string text) => new(id, new Template($"Page {id}", page =>
    {
        page.Add(new Column { Spacing = 16, Align = new(0.5f) });
        Pictures.Icon(page, icon, 112, Tone.Coral);
        Labels.H3(page, text).Align = TextAlign.Centred;
    }));
}
