/*
 * Fills a sheet with twelve switches, one for each month, in four groups of three, which makes it
 * taller than its window.
 */
namespace Twinsight.Gallery;

/// <summary>A sheet with more rows than fit, so that it scrolls.</summary>
internal sealed class DemoSheet : AbstractWindowViewController
{
    public override string ScreenId => "DemoSheet";

    public static DemoSheet Build(Node window)
    {
        var sheet = PopupFrame.PutSheet(window, "daily_title", CommonTexts.Ok);
        for (int quarter = 0; quarter < 4; quarter++)
        {
            var group = RowGroup.Put(sheet.Column);
            // Quarter 0 covers months 1 to 3 and quarter 3 covers 10 to 12. January to May are
            // switched on, so both states appear.
            for (int month = quarter * 3 + 1; month <= quarter * 3 + 3; month++)
                group.Switch("calendar", Tone.Teal, Words.Plain(new DateTime(2026, month, 1).ToString("MMMM")), isOn: month < 6);
        }
        return new DemoSheet();
    }
}
